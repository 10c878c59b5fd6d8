namespace Wemble.LocalServices;

/// <summary>An account at the game server: another one than the <see cref="Player"/>'s.</summary>
sealed record GameUser(string Id, string Name);

static class GameUsers
{
    public static GameUser? Of(World world, TokenKind kind, string? token) =>
        world.Tokens.SubjectOf(kind, token) is { } id ? world.Do(db => db.One<GameUser>($"select id, name from game_users where id = {id}")) : null;
}
