using System.Text.Json;

namespace Wemble.Stage;

/// <summary>
/// The table of all levels: how often each bot wins, whether the promised fun happens, and every figure that misses its band. It
/// is written beside the levels, for those who tune them.
/// </summary>
static class LevelsCommand
{
    public static int Run(Options options)
    {
        var plans = LevelPlan.All().FindAll(plan => IsWanted(plan.Number, options));
        int runs = options.Int("runs", 100), seed = options.Int("seed", 1);
        if (options.Has("sheet")) LevelSheet.Save(options.Text("sheet", ""), [.. plans.Select(plan => plan.Number)], options);
        else if (options.Has("part"))
            foreach (var plan in plans)
                Console.WriteLine(options.Has("bends") ? BendTrial.Row(plan, runs, seed) : JsonSerializer.Serialize(new LevelTrial(plan, $"{plan.Number}", runs, seed).Play()));
        else
        {
            var lines = Gather(plans, runs, seed, options);
            string table = options.Has("bends")
                ? $"{BendTrial.Head}\n{string.Join('\n', lines.OrderBy(row => int.Parse(row.Split('|')[0])))}\n"
                : Table([.. lines.Select(line => JsonSerializer.Deserialize<LevelRow>(line)!).OrderBy(row => row.Plan.Number)], runs, seed);
            if (options.Has("out")) File.WriteAllText(options.Text("out", ""), table);
            Console.Write(table);
        }
        return 0;
    }

    static bool IsWanted(int number, Options options) => number >= options.Int("from", 1) && number <= options.Int("to", int.MaxValue)
        && (!options.Has("only") || options.Text("only", "").Split(',').Contains($"{number}"));

    /// <summary>A line for each level, from processes side by side.</summary>
    static IEnumerable<string> Gather(List<LevelPlan> plans, int runs, int seed, Options options)
    {
        int processes = options.Int("processes", Environment.ProcessorCount);
        string[] kind = options.Has("bends") ? ["--bends"] : [];
        return OwnProcess.Together(plans.Index().GroupBy(plan => plan.Index % processes, plan => plan.Item.Number)
            .Select(string[] (numbers) => ["levels", "--part", .. kind, "--only", string.Join(',', numbers), "--runs", $"{runs}", "--seed", $"{seed}"]));
    }

    static string Table(List<LevelRow> rows, int runs, int seed) => $"""
        {rows.Count(row => !row.Misses().Any())} of {rows.Count} levels lie inside all their bands; Remarks names every miss.

        The planner played seeds {seed} to {seed + runs - 1}, the other bots the first {Math.Min(runs, LevelTrial.MostRunsOfOthers)} of them (Hints: all, up to level {LevelAim.LastGentleLevel}). Wins and shares are in percent. README.md explains the columns.

        Kind|Planner|Left at a win|Longest dry|Specials tapped|Needed, 85th / median|Shuffles
        -|-|-|-|-|-|-
        {string.Join('\n', LevelAim.All.AsEnumerable())}

        {LevelRow.Head}
        {string.Join('|', LevelRow.Head.Split('|').Select(_ => '-'))}
        {string.Join('\n', rows)}

        """;
}
