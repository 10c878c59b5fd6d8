namespace Wemble.LocalServices;

/// <summary>An account at the maker's API. Tables hang on it by <c>references players on delete cascade</c>.</summary>
/// <param name="Name">Half of what opens the account: never sent to another player.</param>
sealed record Player(long Id, string Name);

static class Players
{
    /// <summary>Null for a bad token, and for that of a deleted player.</summary>
    public static Player? Of(World world, TokenKind kind, string? token) =>
        world.Tokens.SubjectOf(kind, token) is { } name ? world.Do(db => db.One<Player>($"select id, name from players where name = {name}")) : null;

    public static Player Add(World world, string deviceId) => world.Do(db =>
    {
        string name = world.SecretText(12);
        return new Player(db.Insert($"insert into players (name, device, created) values ({name}, {World.Hash(deviceId)}, {world.Now})"), name);
    });

    /// <summary>Tokens, and a password for this installation. Two that sign in within the same second get the same one.</summary>
    public static object LetIn(World world, Player player)
    {
        string password = world.Tokens.Issue(TokenKind.Password, player.Name);
        world.Do(db => db.Run($"insert or ignore into passwords values ({player.Id}, {World.Hash(password)})"));
        return new { credentials = Credentials(world, player), login_info = new { username = player.Name, password } };
    }

    /// <summary>By name: a server that was restored from a backup gives the numbers since then out again.</summary>
    public static string Token(World world, TokenKind kind, Player player) => world.Tokens.Issue(kind, player.Name);

    public static object Credentials(World world, Player player) => new { access = Token(world, TokenKind.Access, player), refresh = Token(world, TokenKind.Refresh, player) };
}
