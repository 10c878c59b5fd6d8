using System.Text;

namespace Wemble.LocalServices;

/// <summary>An account at the game server. It is separate from the <see cref="Player"/>'s account.</summary>
sealed record GameUser(string Id, string Name);

/// <summary>
/// Signs users in at the game server. An account can have several credentials: the id of a device, a custom id, an e-mail address with a
/// password, or an id token. In the protocol the type of a credential is called its kind.
/// </summary>
static class GameUsers
{
    const int MinIdLength = 6, MinPasswordLength = 8;

    public sealed record Credential(string? id = null, string? email = null, string? password = null, string? token = null);

    sealed record StoredCredential(string User, string? PasswordHash);

    public static GameUser? ByToken(World world, TokenKind kind, string? token)
    {
        string? id = world.Tokens.SubjectOf(kind, token);
        return id == null ? null : Find(world, id);
    }

    static GameUser? Find(World world, string id) =>
        world.InTransaction(db => db.One<GameUser>($"select id, name from game_users where id = {id}"));

    /// <summary>Signs in the user who has this credential.</summary>
    /// <param name="kind">The type of the credential, such as "device" or "email".</param>
    /// <param name="create">Whether a new account is created if nobody has the credential.</param>
    public static object Authenticate(World world, Request request, string kind, Credential credential, bool create = true)
    {
        CheckServerKey(world, request);
        string key = KeyOf(world, kind, credential);

        // The table "game_ways" has the credentials: the ways in which users can sign in.
        var stored = world.InTransaction(db =>
            db.One<StoredCredential>($"select user, password from game_ways where kind = {kind} and key = {key}"));
        if (stored != null)
        {
            bool isRight = stored.PasswordHash == null || Passwords.Verify(world, request, key, stored.PasswordHash, credential.password!);
            if (!isRight) throw new GameServerError(401, "Invalid credentials.");
            return IssueSession(world, Find(world, stored.User)!, created: false);
        }

        if (!create) throw new GameServerError(404, "User account not found.");
        world.Limits.RefuseTooManyNewAccounts(request);
        string? passwordHash = PasswordHashOf(world, request, kind, credential);
        return world.InTransaction(db =>
        {
            var user = new GameUser(new Guid(world.NewSecret(16)).ToString(), world.NewSecretText(5));
            db.Run($"insert into game_users (id, name) values ({user.Id}, {user.Name})");
            AddCredential(db, user, kind, key, passwordHash);
            return IssueSession(world, user, created: true);
        });
    }

    /// <summary>Adds another credential to the user's account.</summary>
    public static void Link(World world, Request request, GameUser user, string kind, Credential credential)
    {
        string key = KeyOf(world, kind, credential);
        string? passwordHash = PasswordHashOf(world, request, kind, credential);
        world.InTransaction(db => AddCredential(db, user, kind, key, passwordHash));
    }

    public static object Refresh(World world, Request request, Credential credential)
    {
        CheckServerKey(world, request);
        var user = ByToken(world, TokenKind.GameRefresh, credential.token)
            ?? throw new GameServerError(401, "Refresh token invalid or expired.");
        return IssueSession(world, user, created: false);
    }

    /// <summary>Deletes the account that belongs to a device, and the player's name in the rankings.</summary>
    public static void DeleteByDevice(World world, Db db, string deviceId)
    {
        string? user = db.One<string>($"select user from game_ways where kind = 'device' and key = {World.Hash(deviceId)}");
        if (user == null) return;
        TournamentRecords.RemoveUser(world, db, user);
        db.Run($"delete from game_users where id = {user}");
    }

    static void AddCredential(Db db, GameUser user, string kind, string key, string? passwordHash)
    {
        db.Run($"insert or ignore into game_ways values ({kind}, {key}, {user.Id}, {passwordHash})");
        string? owner = db.One<string>($"select user from game_ways where kind = {kind} and key = {key}");
        if (owner != user.Id) throw new GameServerError(409, "The ID is already in use.");
    }

    /// <summary>
    /// The key under which a credential is stored. Ids that are too short are refused, because games that have no id yet send such an id.
    /// </summary>
    static string KeyOf(World world, string kind, Credential credential) => World.Hash(kind switch
    {
        "device" or "custom" when credential.id?.Length >= MinIdLength => credential.id,
        "email" when credential is { email.Length: > 0, password.Length: >= MinPasswordLength } => credential.email.ToLowerInvariant(),
        // This server's own identities take the place of Google accounts.
        "google" => IdentityFeature.Of(world, credential.token) ?? throw new GameServerError(401, "Could not authenticate the profile."),
        _ => throw Refusal.BadRequest,
    });

    /// <returns>The password's hash. Null for credentials without a password.</returns>
    static string? PasswordHashOf(World world, Request request, string kind, Credential credential) =>
        kind == "email" ? Passwords.Hash(world, request, credential.password!) : null;

    static void CheckServerKey(World world, Request request)
    {
        string expected = $"Basic {Convert.ToBase64String(Encoding.UTF8.GetBytes($"{GameServerKeys.Of(world).serverKey}:"))}";
        if (!World.AreSameSecrets(expected, request.Header("Authorization") ?? "")) throw new GameServerError(401, "Server key invalid");
    }

    static object IssueSession(World world, GameUser user, bool created)
    {
        string Token(TokenKind kind) => world.Tokens.Issue(kind, user.Id, new() { ["uid"] = user.Id, ["usn"] = user.Name });
        return new { created, token = Token(TokenKind.GameSession), refresh_token = Token(TokenKind.GameRefresh) };
    }
}

/// <summary>
/// The keys that games send: one to sign in, one to find a tournament. The server checks them, but they are no secrets, because every game
/// contains them.
/// </summary>
sealed record GameServerKeys(string serverKey, string functionKey)
{
    public static GameServerKeys Of(World world) => world.Content.Read<GameServerKeys>("data/Server/GameServerKeys");
}
