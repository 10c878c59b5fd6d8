using SkiaSharp;

namespace Wemble.Host;

/// <summary>Finds the first large thing that moves: a dialog's turning rays, a list that is scrolled, a veil that comes.</summary>
sealed class MotionDetector
{
    /// <summary>Slow things move only every few frames.</summary>
    const int FramesToRest = 8;

    /// <summary>What covers a smaller part of the view costs little to paint over.</summary>
    const int LargePart = 8;

    Dictionary<ulong, int> rested = [], before = [];

    /// <summary>Once a frame: how many strokes lie behind it; all of them where nothing large moves.</summary>
    public int CountResting(ReadOnlySpan<DrawCommand> strokes, SKRectI view)
    {
        (rested, before) = (before, rested);
        rested.Clear();
        int length = strokes.Length;
        for (int i = 0, next; i < strokes.Length; i = next)
        {
            next = i + 1 + (strokes[i].Parameters.Kind is DrawCommandKind.Clip or DrawCommandKind.Layer ? strokes[i].Count : 0);
            if (!IsLarge(strokes[i].Bounds, view)) continue;
            ulong hash = 0;
            foreach (ref readonly var stroke in strokes[i..next]) hash = Hashes.Mix(hash, stroke.Parameters.Hash);
            rested[hash] = before.TryGetValue(hash, out int frames) ? frames + 1 : 0;
            if (rested[hash] < FramesToRest) length = Math.Min(length, i);
        }
        return length;
    }

    static bool IsLarge(SKRectI bounds, SKRectI view) => bounds.Width * bounds.Height * LargePart > view.Width * view.Height;
}
