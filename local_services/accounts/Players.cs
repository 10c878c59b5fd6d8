namespace Wemble.LocalServices;

/// <summary>A player's account. Tables with data of players refer to it with <c>references players on delete cascade</c>.</summary>
/// <param name="Name">The game signs in with it, together with a password. It must never be sent to another player.</param>
sealed record Player(long Id, string Name);

/// <summary>Creates accounts, signs players in, and finds the player who sends a token.</summary>
static class Players
{
    /// <summary>Finds the player to whom a token belongs.</summary>
    /// <returns>Null if the token is invalid, or if the player was deleted.</returns>
    public static Player? ByToken(World world, TokenKind kind, string? token)
    {
        string? name = world.Tokens.SubjectOf(kind, token);
        return name == null ? null : world.InTransaction(db => db.One<Player>($"select id, name from players where name = {name}"));
    }

    public static Player Add(World world, string deviceId) => world.InTransaction(db =>
    {
        string name = world.NewSecretText(12);
        return new Player(db.Insert($"insert into players (name, device, created) values ({name}, {World.Hash(deviceId)}, {world.Now})"),
            name);
    });

    /// <summary>
    /// Signs the player in on a computer, and returns tokens and a password for it. Two computers that sign in within the same second get
    /// the same password, which is stored once.
    /// </summary>
    public static object SignIn(World world, Player player)
    {
        string password = world.Tokens.Issue(TokenKind.Password, player.Name);
        world.InTransaction(db => db.Run($"insert or ignore into passwords values ({player.Id}, {World.Hash(password)})"));
        return new { credentials = Credentials(world, player), login_info = new { username = player.Name, password } };
    }

    /// <summary>
    /// The token holds the player's name, not the id. After the database was restored from a backup, new players get ids that were used
    /// before.
    /// </summary>
    public static string IssueToken(World world, TokenKind kind, Player player) => world.Tokens.Issue(kind, player.Name);

    public static object Credentials(World world, Player player) => new
    {
        access = IssueToken(world, TokenKind.Access, player),
        refresh = IssueToken(world, TokenKind.Refresh, player),
    };
}
