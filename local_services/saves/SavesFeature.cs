namespace Wemble.LocalServices;

/// <summary>
/// The cloud save, and the link between a player and an identity by which a second installation finds it. Each upload has a number and names
/// the one that it goes on from: an older garden never goes over a newer one. Older versions of the game name none; their last upload wins.
/// Gardens lie closed in the database: the id by which open routes know their player is in them.
/// </summary>
sealed class SavesFeature : Feature
{
    /// <summary>Closed, the largest is a third longer.</summary>
    const int LongestClosed = Pipeline.MaxBodySize * 3 / 2;

    sealed record Link(string social_token);
    sealed record Upload(string save_data, long? based_on = null, string stamp = "");

    /// <param name="number">0: there is none.</param>
    /// <param name="stamp">The game's own mark of what it has uploaded: by it a game whose reply was lost knows its garden again.</param>
    sealed record Latest(long number, string stamp);

    public override Migration[] Migrations =>
    [
        new("saves/1", """
            create table saves (player integer primary key references players on delete cascade, data text not null);
            create table links (identity text primary key references identities on delete cascade, player integer not null unique references players on delete cascade)
            """),
        new("saves/2", "alter table saves add column number integer not null default 1; alter table saves add column stamp text not null default ''"),
    ];

    public override void Map(Routes routes)
    {
        routes.Players.MapPost("player/update/email/", LinkTo);
        routes.Players.MapPost("player/update/data/", SaveOrLoad).MaxBodySize = Pipeline.MaxBodySize;
        routes.Players.MapGet("player/update/data/", (World world, Player me) => world.Do(db => LatestOf(db, me)));
    }

    public override void BeforeDeleting(World world, Db db, Player player)
    {
        if (db.One<string>($"select identity from links where player = {player.Id}") is not { } identity) return;
        db.Run($"delete from game_ways where kind = 'google' and key = {World.Hash(identity)}");
        db.Run($"delete from identities where id = {identity}");
    }

    /// <summary>By the verified token alone, never by the e-mail beside it. Until there is a save the answer is 404, and the game links again.</summary>
    public static object SignIn(World world, string? token) => world.Do(db => Players.LetIn(world, OwnerOfASave(db, IdentityFeature.Verified(world, token)) ?? throw Refusal.NotFound));

    static Player? OwnerOfASave(Db db, string identity) =>
        db.One<Player>($"select id, name from players join links on links.player = id join saves on saves.player = id where identity = {identity}");

    /// <summary>
    /// A link is followed by an upload: where there is a garden already it is refused, even to its owner. One whose upload never came binds
    /// nobody: it goes to whoever proves the identity.
    /// </summary>
    static void LinkTo(World world, Player me, Link link) => world.Do(db =>
    {
        string identity = IdentityFeature.Verified(world, link.social_token);
        db.Run($"delete from links where (identity = {identity} or player = {me.Id}) and player not in (select player from saves)");
        db.Run($"insert or ignore into links values ({identity}, {me.Id})");
        if (!db.Any($"select 1 from links where identity = {identity} and player = {me.Id}") || OwnerOfASave(db, identity) != null) throw new Refusal(409, "SignIn/LinkedElsewhere");
    });

    /// <summary>All were closed with one key. Older versions left them open.</summary>
    public static bool AreOpenedWith(Vault vault, Db db) => db.One<string>($"select data from saves where data like {Vault.Mark + "%"} limit 1") is not { } closed || vault.Open(closed) != null;

    /// <summary>Their key is lost. To each game it is as if it had never sent its garden: it does so at once.</summary>
    public static int ForgetClosed(Db db) => db.Run($"delete from saves where data like {Vault.Mark + "%"}");

    static Latest LatestOf(Db db, Player me) => db.One<Latest>($"select number, stamp from saves where player = {me.Id}") ?? new(0, "");

    static object SaveOrLoad(World world, Player me, Upload? upload) => world.Do<object>(db =>
    {
        var (number, stamp) = LatestOf(db, me);
        if (upload == null) return new { save_data = world.Vault.Open(db.One<string>($"select data from saves where player = {me.Id}")), number, stamp };
        // The player's link has gone to another computer: nobody would find this garden again.
        if (!db.Any($"select 1 from links where player = {me.Id}")) throw new Refusal(409, "SignIn/LinkedElsewhere");
        if (upload.based_on is { } known && known != number) throw new Refusal(409, "SignIn/NewerGarden");
        db.Run($"insert or replace into saves (player, data, number, stamp) values ({me.Id}, {new LongText(world.Vault.Close(upload.save_data), LongestClosed)}, {number + 1}, {upload.stamp})");
        return new { detail = "saved", number = number + 1 };
    });
}
