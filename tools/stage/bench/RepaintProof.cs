using SkiaSharp;
using Wemble.Desktop;

namespace Wemble.Stage;

/// <summary>
/// The game repaints only those cells of the screen that have changed. This checks, in a real window, that each frame looks the same as if
/// the whole screen had been repainted.
/// </summary>
static class RepaintProof
{
    /// <summary>Colour values count as equal if they differ by no more than this, of 255.</summary>
    const int MaxEqualStep = 2;

    /// <summary>
    /// Whether a frame is correct, although some pixels differ. Where a smooth line is cut by the edge of a cell, a pixel may cover one of
    /// its 16 samples more or less. The outline of a group consists of three such lines. A cell that should have been repainted differs
    /// more, or, if something fades slowly, in far more pixels.
    /// </summary>
    public static bool IsSame((int Other, int Most) difference) => difference is { Most: <= 3 * 256 / 16, Other: <= Cells.Side * 3 };

    public static int Run(Options options)
    {
        using var window = new Window("proof", options.Size) { UsesVerticalSync = false };
        using var canvas = new GlCanvas();
        using var run = options.NewRun();
        using var here = run.Enter();
        using var fullRepainter = new Repainter(canvas);
        run.Get<Screen>().Resize(window.Pixels);
        Game.Prepare(run);
        var frames = new List<(int Other, int Most)>();
        run.Draw += () =>
        {
            canvas.Draw(run);
            var drawing = run.Get<Drawing>();
            using var onlyChangesPainted = canvas.Read();
            fullRepainter.RepaintAll();
            fullRepainter.Show(drawing.Commands, drawing.WasHalfResolution);
            using var allPainted = canvas.Read();
            frames.Add(Difference(onlyChangesPainted, allPainted));
        };

        bool areAllSame = true;
        foreach (var (name, seconds) in RepaintTour.Stretches(run))
        {
            run.Play(seconds);
            int other = frames.Max(frame => frame.Other);
            Console.WriteLine($"{name}: {frames.Count(frame => frame.Most == 0)} of {frames.Count} frames the same to the bit; "
                + $"at most {other} values differ by more than {MaxEqualStep} of 255, the most by {frames.Max(frame => frame.Most)}.");
            if (options.Has("out")) canvas.Save(Path.Combine(options.Text("out", ""), $"{name}.png"));
            areAllSame &= frames.All(IsSame);
            frames.Clear();
        }
        return areAllSame ? 0 : 1;
    }

    /// <returns>Other: how many colour values differ noticeably. Most: the largest difference.</returns>
    public static (int Other, int Most) Difference(SKBitmap first, SKBitmap second)
    {
        ReadOnlySpan<byte> a = first.GetPixelSpan(), b = second.GetPixelSpan();
        int other = 0, most = 0;

        // Jumps from one different value to the next. This is much faster than comparing all of them here.
        int i = a.CommonPrefixLength(b);
        while (i < a.Length)
        {
            int step = Math.Abs(a[i] - b[i]);
            most = Math.Max(most, step);
            if (step > MaxEqualStep) other++;
            i++;
            i += a[i..].CommonPrefixLength(b[i..]);
        }
        return (other, most);
    }
}
