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
    const int MaxEqualDifference = 2;

    public static int Run(Options options)
    {
        using var window = new Window("proof", options.Size) { UsesVerticalSync = false };
        using var canvas = new GlCanvas();
        using var run = options.NewRun();
        using var here = run.Enter();
        using var fullRepainter = new Repainter(canvas);
        run.Get<Screen>().Resize(window.SizeInPixels);
        Game.Prepare(run);
        var frames = new List<(int DifferentValues, int LargestDifference)>();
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

        bool areAllCorrect = true;
        foreach (var (name, seconds) in RepaintTour.Stretches(run))
        {
            run.Play(seconds);
            int differentValues = frames.Max(frame => frame.DifferentValues);
            int largestDifference = frames.Max(frame => frame.LargestDifference);
            int identicalFrames = frames.Count(frame => frame.LargestDifference == 0);
            Console.WriteLine($"{name}: {identicalFrames} of {frames.Count} frames the same to the bit; "
                + $"at most {differentValues} values differ by more than {MaxEqualDifference} of 255, the most by {largestDifference}.");
            if (options.Has("out")) canvas.Save(Path.Combine(options.Text("out", ""), $"{name}.png"));
            areAllCorrect &= frames.All(IsCorrect);
            frames.Clear();
        }
        return areAllCorrect ? 0 : 1;
    }

    /// <returns>How many colour values differ noticeably, and by how much two values differ at most.</returns>
    public static (int DifferentValues, int LargestDifference) Difference(SKBitmap first, SKBitmap second)
    {
        ReadOnlySpan<byte> a = first.GetPixelSpan(), b = second.GetPixelSpan();
        int differentValues = 0, largestDifference = 0;

        // Jumps from one different value to the next. This is much faster than comparing all of them here.
        int i = a.CommonPrefixLength(b);
        while (i < a.Length)
        {
            int difference = Math.Abs(a[i] - b[i]);
            largestDifference = Math.Max(largestDifference, difference);
            if (difference > MaxEqualDifference) differentValues++;
            i++;
            i += a[i..].CommonPrefixLength(b[i..]);
        }
        return (differentValues, largestDifference);
    }

    /// <summary>
    /// Whether a frame is correct, although some pixels differ. Where a smooth line is cut by the edge of a cell, a pixel may cover one of
    /// its 16 samples more or less. The outline of a group consists of three such lines. A cell that should have been repainted differs
    /// more, or, if something fades slowly, in far more pixels.
    /// </summary>
    public static bool IsCorrect((int DifferentValues, int LargestDifference) frame) =>
        frame.LargestDifference <= 3 * 256 / 16
        && frame.DifferentValues <= Cells.Side * 3;  // the three colours of as many pixels as one edge of a cell has
}
