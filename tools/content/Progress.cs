using System.Diagnostics;

namespace Wemble.ContentBuilder;

/// <summary>Says how far long work is, every few seconds; short work stays silent.</summary>
sealed class Progress(string what, int all)
{
    const double Seconds = 3;

    readonly Stopwatch silent = Stopwatch.StartNew();
    int done;

    /// <summary>From any thread.</summary>
    public void OneMore()
    {
        lock (silent)
        {
            done++;
            if (silent.Elapsed.TotalSeconds < Seconds) return;
            Console.WriteLine($"Content: {done} of {all} {what}.");
            silent.Restart();
        }
    }
}
