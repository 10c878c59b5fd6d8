using System.Diagnostics;
using System.Text.Json;
using Wemble.DevTools;

namespace Wemble.Stage;

/// <summary>What the player has at one moment.</summary>
/// <param name="Milliseconds">The real time since the game was started.</param>
/// <param name="At">The date and time in the game.</param>
sealed record TimedBelongings(long Milliseconds, DateTimeOffset At, Belongings Has);

/// <summary>
/// The game that <see cref="KilledProcesses"/> kills. It plays for ever. Before it saves a change, it prints what the player must have at
/// the next start.
/// </summary>
static class Witness
{
    /// <summary>Plays until <see cref="KilledProcesses"/> kills this process, to test that a killed game keeps its save.</summary>
    public static int Play(Options options)
    {
        new Journey(options.Text("data", ""), options.Int("seed", 1))
        {
            StartsAt = DateTimeOffset.Parse(options.Text("at", "")),
            RandomMoveProbability = .5,
            OnStarted = PrintBelongings,
        }.PlayTo(int.MaxValue);
        return 0;
    }

    /// <summary>
    /// Prints what the player has when the game starts, and after each change what they must have at the next start.
    /// <see cref="KilledProcesses"/> kills the game, starts it again, and compares what the player then has with these lines.
    /// </summary>
    static void PrintBelongings(Run run)
    {
        var watch = Stopwatch.StartNew();
        var lastPrinted = Belongings.Now;
        Print();

        // Each change must be printed before it is saved, because the game may be killed right after saving.
        CallBeforeSaving(run, PrintIfChanged);

        void PrintIfChanged()
        {
            var belongings = Belongings.AtNextStart;  // includes rewards that the player only receives at the next start
            if (belongings == lastPrinted) return;
            lastPrinted = belongings;
            Print();
        }

        void Print()
        {
            Console.WriteLine(JsonSerializer.Serialize(new TimedBelongings(watch.ElapsedMilliseconds, run.Clock.Utc, lastPrinted)));
            Console.Out.Flush();
        }
    }

    /// <summary>Calls something in each frame, before the game saves.</summary>
    static void CallBeforeSaving(Run run, Action action)
    {
        // Posted actions run at the end of the frame, in the order in which they were posted. The game posts its saving during the frame.
        // This action is posted at the start of the frame, so it runs first.
        run.ReadInput += PostAtStartOfFrame;

        void PostAtStartOfFrame() => run.Post(action);
    }
}
