using SkiaSharp;
using Wemble.Desktop;

namespace Wemble.Stage;

/// <summary>Compares, frame by frame in a real window, what painting only the changes shows with what painting everything does.</summary>
static class RepaintProof
{
    const int SameStep = 2;

    /// <summary>
    /// A smoothed line that is drawn in pieces may cover one of a pixel's sixteen samples more or less near the cut, and a group's
    /// outline is three such lines on each other. A stale cell is off by more, or, in a slow fade, in far more pixels.
    /// </summary>
    public static bool IsSame((int Other, int Most) difference) => difference is { Most: <= 3 * 256 / 16, Other: <= Cells.Side * 3 };

    public static int Run(Options options)
    {
        using var window = new Window("proof", options.Size) { UsesVerticalSync = false };
        using var canvas = new GlCanvas();
        using var run = options.NewRun();
        using var here = run.Enter();
        using var anew = new Repainter(canvas);
        run.Get<Screen>().Resize(window.Pixels);
        Game.Prepare(run);
        var frames = new List<(int Other, int Most)>();
        run.Draw += () =>
        {
            canvas.Draw(run);
            var drawing = run.Get<Drawing>();
            using var kept = canvas.Read();
            anew.RepaintAll();
            anew.Show(drawing.Commands, drawing.WasHalfResolution);
            using var whole = canvas.Read();
            frames.Add(Difference(kept, whole));
        };

        bool holds = true;
        foreach (var (name, seconds) in RepaintTour.Stretches(run))
        {
            run.Play(seconds);
            int other = frames.Max(frame => frame.Other);
            Console.WriteLine($"{name}: {frames.Count(frame => frame.Most == 0)} of {frames.Count} frames the same to the bit; "
                + $"at most {other} values differ by more than {SameStep} of 255, the most by {frames.Max(frame => frame.Most)}.");
            if (options.Has("out")) canvas.Save(Path.Combine(options.Text("out", ""), $"{name}.png"));
            holds &= frames.All(IsSame);
            frames.Clear();
        }
        return holds ? 0 : 1;
    }

    /// <summary>How many values of colour differ noticeably, and the largest difference.</summary>
    public static (int Other, int Most) Difference(SKBitmap first, SKBitmap second)
    {
        ReadOnlySpan<byte> a = first.GetPixelSpan(), b = second.GetPixelSpan();
        int other = 0, most = 0;
        for (int i = a.CommonPrefixLength(b); i < a.Length; i += 1 + a[(i + 1)..].CommonPrefixLength(b[(i + 1)..]))
        {
            int step = Math.Abs(a[i] - b[i]);
            most = Math.Max(most, step);
            if (step > SameStep) other++;
        }
        return (other, most);
    }
}
