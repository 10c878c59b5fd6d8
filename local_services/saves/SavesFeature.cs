namespace Wemble.LocalServices;

/// <summary>
/// Stores the players' progress, their "gardens", so that they can continue on another computer. A player is linked to an identity (a name
/// and a password), by which the other computer finds the garden.
/// </summary>
/// <remarks>
/// Each upload has a number. A game also sends the number of the upload from which its garden comes. If that isn't the latest one, the
/// upload is refused, so that an older garden can't replace a newer one. Older versions of the game don't send it. Their uploads are always
/// accepted. The gardens are encrypted in the database. They contain the id of the player's game, with which anybody could send requests in
/// the player's name.
/// </remarks>
sealed class SavesFeature : Feature
{
    /// <summary>Encryption makes a text a third longer.</summary>
    const int MaxEncryptedLength = Pipeline.MaxBodySize * 3 / 2;

    sealed record Link(string social_token);
    sealed record Upload(string save_data, long? based_on = null, string stamp = "");

    /// <summary>The latest upload of a player.</summary>
    /// <param name="number">0 if there is none.</param>
    /// <param name="stamp">An id that the game gives each state of the garden. If the reply to an upload was lost, the game can see here
    /// that it has arrived.</param>
    sealed record LatestUpload(long number, string stamp);

    public override Migration[] Migrations =>
    [
        new("saves/1", """
            create table saves (player integer primary key references players on delete cascade, data text not null);
            create table links (identity text primary key references identities on delete cascade, player integer not null unique references players on delete cascade)
            """),
        new("saves/2",
            "alter table saves add column number integer not null default 1; alter table saves add column stamp text not null default ''"),
    ];

    public override void Map(Routes routes)
    {
        routes.Players.MapPost("player/update/email/", LinkToIdentity);
        routes.Players.MapPost("player/update/data/", SaveOrLoad).MaxBodySize = Pipeline.MaxBodySize;
        routes.Players.MapGet("player/update/data/", (World world, Player player) => world.InTransaction(db => LatestUploadOf(db, player)));
    }

    public override void BeforeDeleting(World world, Db db, Player player)
    {
        string? identity = db.One<string>($"select identity from links where player = {player.Id}");
        if (identity == null) return;
        // Players can also sign in at the game server with their identity. This kind of credential is called "google" there.
        db.Run($"delete from game_ways where kind = 'google' and key = {World.Hash(identity)}");
        db.Run($"delete from identities where id = {identity}");
    }

    /// <summary>
    /// Signs in the player who is linked to an identity. If that player has no save yet, the answer is 404, and the game links its own
    /// player to the identity.
    /// </summary>
    public static object SignIn(World world, string? token) => world.InTransaction(db =>
    {
        string identity = IdentityFeature.Verified(world, token);
        var player = FindPlayerWithSave(db, identity) ?? throw Refusal.NotFound;
        return Players.SignIn(world, player);
    });

    static Player? FindPlayerWithSave(Db db, string identity) =>
        db.One<Player>($"""
            select id, name from players join links on links.player = id join saves on saves.player = id where identity = {identity}
            """);

    /// <summary>
    /// Links the player to an identity. The game uploads its garden after that. So if the identity has a garden already, the link is
    /// refused, even if it belongs to the same player. Earlier links without an upload are removed.
    /// </summary>
    static void LinkToIdentity(World world, Player player, Link link) => world.InTransaction(db =>
    {
        string identity = IdentityFeature.Verified(world, link.social_token);
        db.Run($"delete from links where (identity = {identity} or player = {player.Id}) and player not in (select player from saves)");
        db.Run($"insert or ignore into links values ({identity}, {player.Id})");
        bool isLinked = db.Any($"select 1 from links where identity = {identity} and player = {player.Id}");
        if (!isLinked || FindPlayerWithSave(db, identity) != null) throw new Refusal(409, "SignIn/LinkedElsewhere");
    });

    static LatestUpload LatestUploadOf(Db db, Player player) =>
        db.One<LatestUpload>($"select number, stamp from saves where player = {player.Id}") ?? new(0, "");

    /// <summary>Stores the garden that the game uploads. A request without a garden loads the stored one.</summary>
    static object SaveOrLoad(World world, Player player, Upload? upload) => world.InTransaction<object>(db =>
    {
        var (number, stamp) = LatestUploadOf(db, player);
        if (upload == null)
        {
            string? stored = db.One<string>($"select data from saves where player = {player.Id}");
            return new { save_data = world.Vault.Decrypt(stored), number, stamp };
        }

        // Refuse the upload if another player was linked to the identity meanwhile: no computer could find this garden again.
        if (!db.Any($"select 1 from links where player = {player.Id}")) throw new Refusal(409, "SignIn/LinkedElsewhere");

        bool isOutdated = upload.based_on != null && upload.based_on != number;
        if (isOutdated) throw new Refusal(409, "SignIn/NewerGarden");

        var encrypted = new LongText(world.Vault.Encrypt(upload.save_data), MaxEncryptedLength);
        long newNumber = number + 1;
        db.Run($"""
            insert or replace into saves (player, data, number, stamp) values ({player.Id}, {encrypted}, {newNumber}, {upload.stamp})
            """);
        return new { detail = "saved", number = newNumber };
    });

    /// <summary>
    /// Whether the saves can be decrypted. All have the same key, so it is enough to try one. Saves of older versions aren't encrypted.
    /// </summary>
    public static bool CanBeDecryptedWith(Vault vault, Db db)
    {
        string? encrypted = db.One<string>($"select data from saves where data like {Vault.Prefix + "%"} limit 1");
        return encrypted == null || vault.Decrypt(encrypted) != null;
    }

    /// <summary>Deletes all encrypted saves, because their key is lost. The games then upload their gardens again.</summary>
    public static int DeleteEncrypted(Db db) => db.Run($"delete from saves where data like {Vault.Prefix + "%"}");
}
