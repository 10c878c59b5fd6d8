namespace Wemble.LocalServices;

/// <summary>The cloud save, and the link between a player and an identity by which a second installation finds it. The last upload wins.</summary>
sealed class SavesFeature : Feature
{
    sealed record Link(string social_token);
    sealed record Upload(string save_data);

    public override Migration[] Migrations =>
    [
        new("saves/1", """
            create table saves (player integer primary key references players on delete cascade, data text not null);
            create table links (identity text primary key references identities on delete cascade, player integer not null unique references players on delete cascade)
            """),
    ];

    public override void Map(Routes routes)
    {
        routes.Players.MapPost("player/update/email/", LinkTo);
        routes.Players.MapPost("player/update/data/", SaveOrLoad).LargestBody = Pipeline.LargestBody;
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

    static object SaveOrLoad(World world, Player me, Upload? upload) => world.Do<object>(db =>
    {
        if (upload == null) return new { save_data = db.One<string>($"select data from saves where player = {me.Id}") };
        // His link has gone to another computer: nobody would find this garden again.
        if (!db.Any($"select 1 from links where player = {me.Id}")) throw new Refusal(409, "SignIn/LinkedElsewhere");
        db.Run($"insert or replace into saves values ({me.Id}, {new LongText(upload.save_data)})");
        return new { detail = "saved" };
    });
}
