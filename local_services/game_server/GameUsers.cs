using System.Text;

namespace Wemble.LocalServices;

/// <summary>An account at the game server: another one than the <see cref="Player"/>'s.</summary>
sealed record GameUser(string Id, string Name);

/// <summary>The ways into an account of the game server: a device's id, a custom id, an e-mail with its password, an id token.</summary>
static class GameUsers
{
    const int ShortestId = 6, ShortestPassword = 8;

    public sealed record Proof(string? id = null, string? email = null, string? password = null, string? token = null);

    sealed record Way(string User, string? Password);

    public static GameUser? Of(World world, TokenKind kind, string? token) => world.Tokens.SubjectOf(kind, token) is { } id ? Find(world, id) : null;

    static GameUser? Find(World world, string id) => world.Do(db => db.One<GameUser>($"select id, name from game_users where id = {id}"));

    public static object Authenticate(World world, Request request, string kind, Proof proof, bool create = true)
    {
        CheckServerKey(world, request);
        string key = KeyOf(world, kind, proof);
        if (world.Do(db => db.One<Way>($"select user, password from game_ways where kind = {kind} and key = {key}")) is { } way)
        {
            if (way.Password != null && !Passwords.IsRight(world, request, key, way.Password, proof.password!)) throw new GameServerError(401, "Invalid credentials.");
            return Session(world, Find(world, way.User)!, created: false);
        }
        if (!create) throw new GameServerError(404, "User account not found.");
        world.Limits.AllowNewAccount(request);
        string? password = PasswordOf(world, request, kind, proof);
        return world.Do(db =>
        {
            var user = new GameUser(new Guid(world.Secret(16)).ToString(), world.SecretText(5));
            db.Run($"insert into game_users (id, name) values ({user.Id}, {user.Name})");
            AddWay(db, user, kind, key, password);
            return Session(world, user, created: true);
        });
    }

    public static void Link(World world, Request request, GameUser me, string kind, Proof proof)
    {
        var (key, password) = (KeyOf(world, kind, proof), PasswordOf(world, request, kind, proof));
        world.Do(db => AddWay(db, me, kind, key, password));
    }

    public static object Refresh(World world, Request request, Proof proof)
    {
        CheckServerKey(world, request);
        return Session(world, Of(world, TokenKind.GameRefresh, proof.token) ?? throw new GameServerError(401, "Refresh token invalid or expired."), created: false);
    }

    public static void Forget(World world, Db db, string deviceId)
    {
        if (db.One<string>($"select user from game_ways where kind = 'device' and key = {World.Hash(deviceId)}") is not { } user) return;
        TournamentRecords.Forget(world, db, user);
        db.Run($"delete from game_users where id = {user}");
    }

    static void AddWay(Db db, GameUser user, string kind, string key, string? password)
    {
        db.Run($"insert or ignore into game_ways values ({kind}, {key}, {user.Id}, {password})");
        if (db.One<string>($"select user from game_ways where kind = {kind} and key = {key}") != user.Id) throw new GameServerError(409, "The ID is already in use.");
    }

    /// <summary>The id of a game that has none yet is too short to open anything.</summary>
    static string KeyOf(World world, string kind, Proof proof) => World.Hash(kind switch
    {
        "device" or "custom" when proof.id?.Length >= ShortestId => proof.id,
        "email" when proof is { email.Length: > 0, password.Length: >= ShortestPassword } => proof.email.ToLowerInvariant(),
        "google" => IdentityFeature.Of(world, proof.token) ?? throw new GameServerError(401, "Could not authenticate the profile."),
        _ => throw Refusal.BadRequest,
    });

    static string? PasswordOf(World world, Request request, string kind, Proof proof) => kind == "email" ? Passwords.Hash(world, request, proof.password!) : null;

    static void CheckServerKey(World world, Request request)
    {
        string expected = $"Basic {Convert.ToBase64String(Encoding.UTF8.GetBytes($"{GameServerKeys.Of(world).serverKey}:"))}";
        if (!World.AreSame(expected, request.Header("Authorization") ?? "")) throw new GameServerError(401, "Server key invalid");
    }

    static object Session(World world, GameUser user, bool created)
    {
        string Token(TokenKind kind) => world.Tokens.Issue(kind, user.Id, new() { ["uid"] = user.Id, ["usn"] = user.Name });
        return new { created, token = Token(TokenKind.GameSession), refresh_token = Token(TokenKind.GameRefresh) };
    }
}

/// <summary>They ship with the game: checked, but no secret.</summary>
sealed record GameServerKeys(string serverKey, string functionKey)
{
    public static GameServerKeys Of(World world) => world.Content.Read<GameServerKeys>("data/Server/GameServerKeys");
}
