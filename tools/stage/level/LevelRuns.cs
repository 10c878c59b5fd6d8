using System.Globalization;
using System.Text.Json;

namespace Wemble.Stage;

/// <summary>
/// Lets a bot play a level many times, on all cores. The games are split among several processes: within one process, the threads would
/// wait for each other's garbage collections.
/// </summary>
static class LevelRuns
{
    public static int Play(string level, Options options)
    {
        if (options.Has("part")) return PlayPart(level, options);
        if (options.Int("runs", 0) < 1) throw new FormatException("--runs wants 1 or more");
        var results = PlayInProcesses(level, options);
        Console.WriteLine(JsonSerializer.Serialize(LevelSummary.Of(level, results)));
        return 0;
    }

    /// <summary>
    /// Plays a part of the games, in a process that <see cref="PlayInProcesses"/> has started. Writes each result as a line of JSON.
    /// </summary>
    static int PlayPart(string level, Options options)
    {
        int firstSeed = options.Int("seed", 1);
        for (int i = 0; i < options.Int("runs", 1); i++)
        {
            var result = GameResult.Play(level, firstSeed + i, run => LevelCommand.NewBot(options, run),
                prepare: game => game.SetUp(options));
            Console.WriteLine(JsonSerializer.Serialize(result));
        }
        return 0;
    }

    static List<GameResult> PlayInProcesses(string level, Options options)
    {
        int runs = options.Int("runs", 100);
        int firstSeed = options.Int("seed", 1);

        // Each process plays at least five games, because it needs some time to start.
        int processCount = Math.Clamp(runs / 5, 1, options.Int("processes", Environment.ProcessorCount));

        // Process i plays the games from Start up to, but without, End.
        var parts = Enumerable.Range(0, processCount).Select(i => (Start: runs * i / processCount, End: runs * (i + 1) / processCount));
        var lines = OwnProcess.RunTogether(parts.Select(string[] (part) =>
        [
            "level", level, "--part",
            "--bot", options.Text("bot", "planner"),
            "--runs", Text(part.End - part.Start),
            "--seed", Text(firstSeed + part.Start),
            "--streak", Text(options.Int("streak", 0)),
        ]));
        return [.. lines.Select(line => JsonSerializer.Deserialize<GameResult>(line)!)];
    }

    static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
}
