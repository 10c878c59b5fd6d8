using System.Diagnostics;
using System.Text.Json;
using Wemble.Desktop;
using Wemble.DevTools;

namespace Wemble.Stage;

/// <summary>
/// Measures the figures for which the README has budgets. A row is one situation that is measured, such as "shop" or "server". It needs a
/// real window. Without a screen: xvfb-run -s "-screen 0 1920x1080x24" stage bench.
/// </summary>
static class BenchCommand
{
    public static int Run(Options options)
    {
        try
        {
            // --proof measures nothing. It checks that the game repaints all parts of the screen that have changed.
            if (options.Has("proof")) return RepaintProof.Run(options);

            var figures = new Dictionary<string, object>();
            if (options.Has("levels")) MemoryBench.Measure(options, figures);  // while a bot plays many levels
            else MeasureRows(options, figures);

            var lines = figures.Select(figure => $"  \"{figure.Key}\": {JsonSerializer.Serialize(figure.Value)}");
            Console.WriteLine("{\n" + string.Join(",\n", lines) + "\n}");
            return 0;
        }
        catch (NoWindowException e)
        {
            Console.Error.WriteLine(e.Message);
            return 1;
        }
    }

    /// <summary>Measures the rows that the command line names, or all.</summary>
    static void MeasureRows(Options options, Dictionary<string, object> figures)
    {
        IEnumerable<string> rows = options.Words;
        bool measuresAll = options.Words.Count == 0;
        if (measuresAll)
        {
            StartBench.Measure(figures);  // comes first: it must find nothing loaded yet
            figures["a level played by the bot, ms"] = MeasureBotLevel();
            rows = [.. FrameBench.Rows, StepBench.Row, ReturnsBench.Row, ServerBench.Row, TeamBench.Row];
        }
        foreach (string row in rows)
        {
            figures[row] = row switch
            {
                ServerBench.Row => ServerBench.Measure(),
                StepBench.Row => StepBench.Measure(options),
                ReturnsBench.Row => ReturnsBench.Measure(),
                TeamBench.Row => TeamBench.Measure(options),
                _ => FrameBench.Measure(row, options),
            };
        }
    }

    /// <summary>Lets a bot play level 5 forty times, and measures the last thirty games.</summary>
    /// <returns>The median, in milliseconds.</returns>
    static double MeasureBotLevel()
    {
        var times = new List<double>();
        for (int seed = 0; seed < 40; seed++)
        {
            long start = Stopwatch.GetTimestamp();
            GameResult.Play("5", seed, run => new SimpleMind(run.Get<BotChance>()));
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }

        // The first ten games don't count. They are slower, because the code is still being compiled.
        return Math.Round(times.Skip(10).Order().ElementAt(15), 1);
    }
}
