using System.Text;
using System.Text.Json;
using Wemble.Host;

namespace Wemble.Stage;

/// <summary>
/// The table of all levels: how often each bot wins, and how many moves the level should have for its aim. It is written beside
/// the levels, for those who tune them.
/// </summary>
static class LevelsCommand
{
    sealed record Plan(int Number, string Idea, int Aim);

    public static int Run(Options options)
    {
        if (options.Has("part")) return PlayPart(options);
        if (options.Has("sheet"))
        {
            LevelSheet.Save(options.Text("sheet", ""), [.. Plans().Select(plan => plan.Number).Where(number => IsWanted(number, options))], options);
            return 0;
        }
        int processes = options.Int("processes", Environment.ProcessorCount);
        var rows = LevelRuns.Together(Enumerable.Range(0, processes).Select(i => new[]
        {
            "levels", "--part", $"{i}/{processes}", "--runs", options.Text("runs", "100"), "--seed", options.Text("seed", "1"),
            "--from", options.Text("from", "1"), "--to", options.Text("to", "1000"),
        })).Select(line => JsonSerializer.Deserialize<LevelRow>(line)!).OrderBy(row => row.Number);
        string table = Table(rows, options);
        if (options.Has("out")) File.WriteAllText(options.Text("out", ""), table);
        Console.Write(table);
        return 0;
    }

    static int PlayPart(Options options)
    {
        string[] part = options.Text("part", "0/1").Split('/');
        foreach (var plan in Plans())
            if (plan.Number % int.Parse(part[1]) == int.Parse(part[0]) && IsWanted(plan.Number, options))
                Console.WriteLine(JsonSerializer.Serialize(LevelRow.Play(plan.Number, plan.Idea, plan.Aim, options.Int("runs", 100), options.Int("seed", 1))));
        return 0;
    }

    static bool IsWanted(int number, Options options) => number >= options.Int("from", 1) && number <= options.Int("to", 1000);

    static List<Plan> Plans()
    {
        using var run = new Run();
        return run.Get<Assets>().Load<List<Plan>>("data/level-plan") ?? throw new FileNotFoundException("The levels are not built.");
    }

    static string Table(IEnumerable<LevelRow> rows, Options options)
    {
        var text = new StringBuilder();
        text.AppendLine($"{options.Text("runs", "100")} games a level and player, from seed {options.Text("seed", "1")}. Wins in percent; the rest are medians of the planner's games.");
        text.AppendLine();
        text.AppendLine("Level|Idea|Aim|Planner|Hints|Random|Moves|Moves for the aim|Left at a win|Longest dry|Specials fired|Needed, 85th / median|Shuffles|Remarks");
        text.AppendLine("-|-|-|-|-|-|-|-|-|-|-|-|-|-");
        foreach (var row in rows) text.AppendLine(row.ToString());
        return text.ToString();
    }
}
