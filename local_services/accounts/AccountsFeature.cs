using System.Text.Json;

namespace Wemble.LocalServices;

/// <summary>The accounts that games create by themselves, without asking the player.</summary>
sealed class AccountsFeature : Feature
{
    sealed record SignUp(string device_id);
    sealed record SignIn(string? tavrin_id = null, string? password = null, string? social_token = null);
    sealed record Refresh(string refresh);
    sealed record Statistics(int level, JsonElement statistics);

    /// <param name="globalUniqueId">The id by which the contests know the player. Null from earlier versions of the game, which don't send
    /// it.</param>
    sealed record Deletion(string? globalUniqueId = null);

    // With "autoincrement" the id of a deleted player is never used again. Other players' games may still know it.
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
            world.Limits.RefuseTooManyNewAccounts(request);
            return world.InTransaction(_ => Players.SignIn(world, Players.Add(world, body.device_id)));
        });
        routes.Open.MapPost("player/signin/", (World world, SignIn body, string? schema_type) =>
        {
            // Games only send the type if the player signs in with the account of a cloud save.
            bool isForCloudSave = schema_type != null;
            return isForCloudSave ? SavesFeature.SignIn(world, body.social_token) : SignInByPassword(world, body);
        });
        routes.Open.MapPost("player/token/refresh/", (World world, Refresh body) =>
        {
            // The status must be 403, or the game wouldn't sign in again.
            var player = Players.ByToken(world, TokenKind.Refresh, body.refresh) ?? throw new Refusal(403, "Server/NotSignedIn");
            return new { credentials = new { access = Players.IssueToken(world, TokenKind.Access, player) } };
        });
        routes.Players.MapPost("player/delete_user/", DeletePlayer);
        routes.Players.MapPost("player/update/statistics/", (World world, Player player, Statistics body) =>
        {
            var json = new LongText(body.statistics.GetRawText());
            world.InTransaction(db =>
                db.Run($"insert or replace into statistics values ({player.Id}, {body.level}, {json})"));  // Run passes the values as parameters
        });
    }

    static void DeletePlayer(World world, Player player, Deletion? deletion) => world.InTransaction(db =>
    {
        foreach (var feature in Features.All)
        {
            feature.BeforeDeleting(world, db, player);
            if (deletion?.globalUniqueId is { } gameId) feature.DeletePlayerData(world, db, gameId);
        }
        db.Run($"delete from players where id = {player.Id}");
    });

    /// <summary>Answers 404 only if the name is unknown, because the game then stops using the account.</summary>
    static object SignInByPassword(World world, SignIn body)
    {
        if (body.tavrin_id == null || body.password == null) throw Refusal.BadRequest;
        var player = world.InTransaction(db => db.One<Player>($"select id, name from players where name = {body.tavrin_id}"))
            ?? throw Refusal.NotFound;
        if (!IsPasswordRight(world, player, body.password)) throw Refusal.NotSignedIn;
        return new { credentials = Players.Credentials(world, player) };
    }

    /// <summary>
    /// The server recognises its own passwords by their signature, even after the database was restored from a backup that doesn't have
    /// them. The hashes in the database are for passwords of earlier versions, which had no signature, and for a server that has lost its
    /// key.
    /// </summary>
    static bool IsPasswordRight(World world, Player player, string password)
    {
        if (world.Tokens.SubjectOf(TokenKind.Password, password) == player.Name) return true;
        string givenHash = World.Hash(password);
        var hashes = world.InTransaction(db => db.All<string>($"select hash from passwords where player = {player.Id}"));
        return hashes.Exists(hash => World.AreSameSecrets(hash, givenHash));
    }
}
