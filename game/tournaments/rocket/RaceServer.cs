namespace Wemble.Tournaments;

/// <summary>One racer in a group's table.</summary>
/// <param name="User">The name of his session, not the one he chose.</param>
sealed record RaceRecord(string User, string Name, string? Avatar, int Rank, int Score);

/// <summary>The race's calls to the game server. None throws or waits for ever; a session that was refused is replaced for the next one.</summary>
static class RaceServer
{
    public const string Ended = "Tournament has ended.", NotFound = "Tournament not found.";

    public static Task<bool> Connect() => Task.FromResult(false);
    public static Task<Standing?> Write(string group, int score) => Task.FromResult<Standing?>(null);
    public static Task<(List<RaceRecord>? Value, string? Failure)> List(string group) => Task.FromResult<(List<RaceRecord>?, string?)>((null, ""));
    public static Task<string?> Join(string group) => Task.FromResult<string?>("");
    public static Task<int?> ReadNextLeague() => Task.FromResult<int?>(null);
    public static Task<bool> WriteLeague(int current, int next) => Task.FromResult(false);
    public static Task<string?> Create(TournamentGeneratorInfo race, int league) => Task.FromResult<string?>(null);
}
