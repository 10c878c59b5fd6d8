using System.Text.Json;

namespace Wemble.Stage;

/// <summary>
/// Writes the table of all levels: how often each bot wins, whether the promised fun happens, and which results lie outside their ranges.
/// The table is kept beside the levels, for those who tune them.
/// </summary>
static class LevelsCommand
{
    /// <summary>
    /// Lets bots play each level many times, and writes a table that shows how often the bots win. With <c>--sheet</c>, saves a picture of
    /// the levels' boards instead.
    /// </summary>
    public static int Run(Options options)
    {
        var plans = LevelPlan.All().FindAll(plan => IsWanted(plan.Number, options));
        int runs = options.Int("runs", 100);
        int firstSeed = options.Int("seed", 1);
        if (options.Has("sheet")) LevelSheet.Save(options.Text("sheet", ""), [.. plans.Select(plan => plan.Number)], options);
        else if (options.Has("part"))
        {
            // WriteTable starts several processes with --part. Each of them plays a part of the levels.
            PlayPartOfLevels(plans, runs, firstSeed, options);
        }
        else WriteTable(plans, runs, firstSeed, options);
        return 0;
    }

    /// <summary>Whether <c>--from</c>, <c>--to</c> and <c>--only 8,9</c> include this level.</summary>
    static bool IsWanted(int number, Options options)
    {
        if (number < options.Int("from", 1)) return false;
        if (number > options.Int("to", int.MaxValue)) return false;
        return !options.Has("only") || options.Text("only", "").Split(',').Contains($"{number}");
    }

    /// <summary>
    /// The game makes levels harder or easier for some players. With <c>--bends</c>, the table compares how often a bot then wins.
    /// </summary>
    static bool ComparesDifficulties(Options options) => options.Has("bends");

    static void WriteTable(List<LevelPlan> plans, int runs, int firstSeed, Options options)
    {
        var results = PlayInProcesses(plans, runs, firstSeed, options);
        string table = ComparesDifficulties(options) ? DifficultyTable(results) : Table(ReadRows(results), runs, firstSeed);
        if (options.Has("out")) File.WriteAllText(options.Text("out", ""), table);
        Console.Write(table);
    }

    /// <param name="rows">The row of each level, in any order. It begins with the level's number.</param>
    static string DifficultyTable(IEnumerable<string> rows)
    {
        var sortedRows = rows.OrderBy(row => int.Parse(row.Split('|')[0]));
        return $"{DifficultyTrial.Head}\n{string.Join('\n', sortedRows)}\n";
    }

    /// <param name="lines">The row of each level in JSON, in any order.</param>
    static List<LevelRow> ReadRows(IEnumerable<string> lines) =>
        [.. lines.Select(line => JsonSerializer.Deserialize<LevelRow>(line)!).OrderBy(row => row.Plan.Number)];

    /// <summary>Splits the levels among several processes, which play them at the same time.</summary>
    /// <returns>The lines that the processes write, one for each level, in any order.</returns>
    static IEnumerable<string> PlayInProcesses(List<LevelPlan> plans, int runs, int firstSeed, Options options)
    {
        int processCount = options.Int("processes", Environment.ProcessorCount);
        string[] bends = ComparesDifficulties(options) ? ["--bends"] : [];
        var parts = plans.Index().GroupBy(plan => plan.Index % processCount, plan => plan.Item.Number);
        return OwnProcess.RunTogether(parts.Select(string[] (numbers) =>
            ["levels", "--part", .. bends, "--only", string.Join(',', numbers), "--runs", $"{runs}", "--seed", $"{firstSeed}"]));
    }

    /// <summary>The work of one of the processes that <see cref="PlayInProcesses"/> starts. It writes a line for each level.</summary>
    static void PlayPartOfLevels(List<LevelPlan> plans, int runs, int firstSeed, Options options)
    {
        foreach (var plan in plans)
        {
            string line = ComparesDifficulties(options) ? DifficultyTrial.Row(plan, runs, firstSeed)
                : JsonSerializer.Serialize(new LevelTrial(plan, runs, firstSeed).Play());
            Console.WriteLine(line);
        }
    }

    static string Table(List<LevelRow> rows, int runs, int firstSeed) => $"""
        {rows.Count(row => !row.Remarks().Any())} of {rows.Count} levels lie inside all their bands; Remarks names every miss.

        The planner played seeds {firstSeed} to {firstSeed + runs - 1}, the other bots the first {Math.Min(runs, LevelTrial.MaxRunsOfOtherBots)} of them (Hints: all, up to level {LevelAim.LastGentleLevel}). Wins and shares are in percent. README.md explains the columns.

        Kind|Planner|Left at a win|Longest dry|Specials tapped|Needed, 85th / median|Shuffles
        -|-|-|-|-|-|-
        {string.Join('\n', LevelAim.All.AsEnumerable())}

        {LevelRow.Head}
        {string.Join('|', LevelRow.Head.Split('|').Select(_ => '-'))}
        {string.Join('\n', rows)}

        """;
}
