using System.Diagnostics;
using System.Globalization;
using System.Text.Json;

namespace Wemble.Stage;

/// <summary>Many games of a bot, on all cores: threads of one process wait for each other's garbage, so each core gets a process.</summary>
static class LevelRuns
{
    public static int Play(string level, Options options)
    {
        if (options.Has("part")) return PlayPart(level, options);
        var results = Gather(level, options);
        Console.WriteLine(JsonSerializer.Serialize(LevelSummary.Of(level, results)));
        return 0;
    }

    static int PlayPart(string level, Options options)
    {
        int seed = options.Int("seed", 1);
        for (int i = 0; i < options.Int("runs", 1); i++) Console.WriteLine(JsonSerializer.Serialize(GameResult.Play(level, seed + i, options)));
        return 0;
    }

    public static List<GameResult> Gather(string level, Options options)
    {
        int runs = options.Int("runs", 100), seed = options.Int("seed", 1), processes = Math.Clamp(runs / 5, 1, options.Int("processes", Environment.ProcessorCount));
        var parts = Enumerable.Range(0, processes).Select(i => (From: runs * i / processes, To: runs * (i + 1) / processes))
            .Select(part => Start(level, seed + part.From, part.To - part.From, options)).ToList();
        return [.. parts.SelectMany(Read)];
    }

    static Process Start(string level, int seed, int runs, Options options)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardOutput = true };
        if (Path.GetFileNameWithoutExtension(Environment.ProcessPath) == "dotnet") start.ArgumentList.Add(typeof(LevelRuns).Assembly.Location);
        foreach (string word in (string[])["level", level, "--bot", options.Text("bot", ""), "--runs", Text(runs), "--seed", Text(seed), "--part"])
            if (word != "") start.ArgumentList.Add(word);
        return Process.Start(start)!;
    }

    static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);

    static List<GameResult> Read(Process process)
    {
        using (process)
        {
            var results = new List<GameResult>();
            while (process.StandardOutput.ReadLine() is { } line) results.Add(JsonSerializer.Deserialize<GameResult>(line)!);
            process.WaitForExit();
            return results;
        }
    }
}
