using System.Globalization;
using System.Text.Json;

namespace Wemble.Stage;

/// <summary>Many games of a bot, on all cores: threads of one process wait for each other's garbage, so each core gets a process.</summary>
static class LevelRuns
{
    public static int Play(string level, Options options)
    {
        if (options.Has("part")) return PlayPart(level, options);
        if (options.Int("runs", 0) < 1) throw new FormatException("--runs wants 1 or more");
        var results = Gather(level, options);
        Console.WriteLine(JsonSerializer.Serialize(LevelSummary.Of(level, results)));
        return 0;
    }

    static int PlayPart(string level, Options options)
    {
        int seed = options.Int("seed", 1);
        for (int i = 0; i < options.Int("runs", 1); i++)
            Console.WriteLine(JsonSerializer.Serialize(GameResult.Play(level, seed + i, run => LevelCommand.Mind(options, run), prepare: game => game.SetUp(options))));
        return 0;
    }

    static List<GameResult> Gather(string level, Options options)
    {
        int runs = options.Int("runs", 100), seed = options.Int("seed", 1), processes = Math.Clamp(runs / 5, 1, options.Int("processes", Environment.ProcessorCount));
        var parts = Enumerable.Range(0, processes).Select(i => (From: runs * i / processes, To: runs * (i + 1) / processes));
        return [.. OwnProcess.Together(parts.Select(string[] (part) =>
        [
            "level", level, "--bot", options.Text("bot", "planner"), "--runs", Text(part.To - part.From), "--seed", Text(seed + part.From),
            "--streak", Text(options.Int("streak", 0)), "--part",
        ])).Select(line => JsonSerializer.Deserialize<GameResult>(line)!)];
    }

    static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
}
