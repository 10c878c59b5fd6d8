using System.Diagnostics;
using System.Text.Json;
using Wemble.Desktop;
using Wemble.DevTools;

namespace Wemble.Stage;

/// <summary>Measures what the budgets ask for, on a real window. Without a screen: xvfb-run -s "-screen 0 1920x1080x24" stage bench.</summary>
static class BenchCommand
{
    public static int Run(Options options)
    {
        try
        {
            if (options.Has("proof")) return RepaintProof.Run(options);
            var figures = new Dictionary<string, object>();
            if (options.Has("levels")) EveningBench.Measure(options, figures);
            else MeasureBudgets(options, figures);
            Console.WriteLine($"{{\n{string.Join(",\n", figures.Select(row => $"  \"{row.Key}\": {JsonSerializer.Serialize(row.Value)}"))}\n}}");
            return 0;
        }
        catch (NoWindowException e)
        {
            Console.Error.WriteLine(e.Message);
            return 1;
        }
    }

    static void MeasureBudgets(Options options, Dictionary<string, object> figures)
    {
        if (options.Words.Count == 0)
        {
            StartBench.Measure(figures);  // first: a start is cold
            figures["a level played by the bot, ms"] = LevelByBot();
        }
        foreach (string row in options.Words.Count == 0 ? [.. FrameBench.Rows, ReturnsBench.Row, ServerBench.Row, TeamBench.Row] : options.Words)
            figures[row] = row switch
            {
                ServerBench.Row => ServerBench.Measure(),
                ReturnsBench.Row => ReturnsBench.Measure(),
                TeamBench.Row => TeamBench.Measure(options),
                _ => FrameBench.Measure(row, options),
            };
    }

    static double LevelByBot()
    {
        var times = new List<double>();
        for (int seed = 0; seed < 40; seed++)
        {
            long start = Stopwatch.GetTimestamp();
            GameResult.Play("5", seed, run => new SimpleMind(run.Get<BotChance>()));
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        return Math.Round(times.Skip(10).Order().ElementAt(15), 1);  // the first ones are still being compiled
    }
}
