namespace Wemble.Stage;

/// <summary><c>stage slips</c>: tests the game with small mistakes (slips) such as authors make in its content.</summary>
static class SlipsCommand
{
    /// <summary>
    /// Makes random mistakes in a copy of the content, one at a time. Either the content's builder must refuse the mistake and name its
    /// file and line, or the game must be playable with it. Anything else is a fault.
    /// </summary>
    public static int Run(Options options)
    {
        int tries = options.Int("tries", 300), seed = options.Int("seed", 1);
        int nextNumber = 0, faults = 0, refused = 0;  // all threads count with these
        var sources = Sources.Of(options);
        string[] pathStarts = [.. options.Words];  // only files whose paths begin like this get mistakes; if empty, all files
        Parallel.For(0, Math.Clamp(options.Int("threads", 3), 1, tries), _ =>
        {
            using var trial = new SlipTrial(sources);

            // Each thread takes the next number that no other thread has taken.
            int TakeNumber() => Interlocked.Increment(ref nextNumber) - 1;

            for (int i = TakeNumber(); i < tries; i = TakeNumber())
            {
                var slip = trial.MakeSlip(new Random(seed + i), pathStarts);
                var (ending, isFault) = trial.Try(slip, seed + i);
                bool isPlayable = ending == "plays";
                bool isRefused = !isPlayable && !isFault;
                if (isFault) Interlocked.Increment(ref faults);
                if (isRefused) Interlocked.Increment(ref refused);
                if (isFault || options.Has("all")) Console.WriteLine($"{(isFault ? "FAULT " : "")}{seed + i} {slip}\n    {ending}");
            }
        });
        Console.WriteLine($"{tries} slips: {refused} refused with their place, {tries - refused - faults} played with, {faults} faults.");
        return faults == 0 ? 0 : 1;
    }
}
