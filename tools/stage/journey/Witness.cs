using System.Diagnostics;
using System.Text.Json;
using Wemble.DevTools;

namespace Wemble.Stage;

/// <summary>What the player has at a moment.</summary>
/// <param name="Milliseconds">Of real time, since the process began.</param>
sealed record Sight(long Milliseconds, DateTimeOffset At, Belongings Has);

/// <summary>Plays until its process is killed, and says before each saving what a next start must find.</summary>
static class Witness
{
    public static int Play(Options options)
    {
        new Journey(options.Text("data", ""), options.Int("seed", 1))
        {
            StartsAt = DateTimeOffset.Parse(options.Text("at", "")),
            Distraction = .5,
            Began = Watch,
        }.PlayTo(int.MaxValue);
        return 0;
    }

    static void Watch(Run run)
    {
        var watch = Stopwatch.StartNew();
        var last = Belongings.Now;
        Say();
        // Posted first in each frame, it comes after all changes of the frame and before they are saved.
        run.ReadInput += () => run.Post(Look);

        void Look()
        {
            if (Belongings.Due == last) return;
            last = Belongings.Due;
            Say();
        }

        void Say()
        {
            Console.WriteLine(JsonSerializer.Serialize(new Sight(watch.ElapsedMilliseconds, run.Clock.Utc, last)));
            Console.Out.Flush();
        }
    }
}
