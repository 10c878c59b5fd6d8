using System.Text.Json;

namespace Wemble.LocalServices;

/// <summary>The account that every game gets by itself.</summary>
sealed class AccountsFeature : Feature
{
    sealed record SignUp(string device_id);
    sealed record SignIn(string? tavrin_id = null, string? password = null, string? social_token = null);
    sealed record Refresh(string refresh);
    sealed record Statistics(int level, JsonElement statistics);

    /// <param name="globalUniqueId">Earlier versions of the game don't tell it.</param>
    sealed record Leaving(string? globalUniqueId = null);

    // "autoincrement": a deleted player's id is never used again. Other players' games may still show it.
    public override Migration[] Migrations =>
    [
        new("accounts/1", """
            create table players (id integer primary key autoincrement, name text not null unique, device text not null, created integer not null);
            create table passwords (player integer not null references players on delete cascade, hash text not null, primary key (player, hash));
            create table statistics (player integer primary key references players on delete cascade, level integer not null, json text not null)
            """),
    ];

    public override void Map(Routes routes)
    {
        routes.Open.MapPost("player/signup/", (World world, Request request, SignUp body) =>
        {
            world.Limits.AllowNewAccount(request);
            return world.Do(_ => Players.LetIn(world, Players.Add(world, body.device_id)));
        });
        routes.Open.MapPost("player/signin/", (World world, SignIn body, string? schema_type) =>
            schema_type == null ? SignInByPassword(world, body) : SavesFeature.SignIn(world, body.social_token));
        routes.Open.MapPost("player/token/refresh/", (World world, Refresh body) =>
        {
            var player = Players.Of(world, TokenKind.Refresh, body.refresh) ?? throw new Refusal(403, "Server/NotSignedIn");
            return new { credentials = new { access = Players.Token(world, TokenKind.Access, player) } };
        });
        routes.Players.MapPost("player/delete_user/", Delete);
        routes.Players.MapPost("player/update/statistics/", (World world, Player me, Statistics body) =>
        {
            world.Do(db => db.Run($"insert or replace into statistics values ({me.Id}, {body.level}, {new LongText(body.statistics.GetRawText())})"));
        });
    }

    static void Delete(World world, Player me, Leaving? leaving) => world.Do(db =>
    {
        foreach (var feature in Features.All)
        {
            feature.BeforeDeleting(world, db, me);
            if (leaving?.globalUniqueId is { } gameId) feature.Forget(world, db, gameId);
        }
        db.Run($"delete from players where id = {me.Id}");
    });

    /// <summary>404 for an unknown name alone: the game then signs up anew.</summary>
    static object SignInByPassword(World world, SignIn body)
    {
        if (body.tavrin_id == null || body.password == null) throw Refusal.BadRequest;
        var player = world.Do(db => db.One<Player>($"select id, name from players where name = {body.tavrin_id}")) ?? throw Refusal.NotFound;
        if (!IsPasswordOf(world, player, body.password)) throw Refusal.NotSignedIn;
        return new { credentials = Players.Credentials(world, player) };
    }

    /// <summary>
    /// Passwords are signed by the server. After a restore it accepts those that it issued since the backup, though its table doesn't have them.
    /// The table is for passwords of earlier versions, which had no signature, and for a server that has lost its key.
    /// </summary>
    static bool IsPasswordOf(World world, Player player, string password)
    {
        if (world.Tokens.SubjectOf(TokenKind.Password, password) == player.Name) return true;
        string given = World.Hash(password);
        return world.Do(db => db.All<string>($"select hash from passwords where player = {player.Id}")).Exists(hash => World.AreSame(hash, given));
    }
}
