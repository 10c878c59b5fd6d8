using SkiaSharp;

namespace Wemble.Host;

/// <summary>
/// Finds the first large thing in a frame that is moving, such as the turning rays of a dialog, a list that is scrolled or an overlay that
/// fades in.
/// </summary>
sealed class MotionDetector
{
    /// <summary>How many frames something must look the same before it counts as resting. Slow things move only every few frames.</summary>
    const int FramesToRest = 8;

    /// <summary>For how many frames each large thing has looked the same, by its hash.</summary>
    Dictionary<ulong, int> unchangedFrameCounts = [], previousUnchangedFrameCounts = [];

    /// <summary>
    /// Returns the index of the first large thing that is moving, or the number of all commands if there is none. The caller keeps a
    /// picture of the things that are drawn before the moving one. Must be called once a frame.
    /// </summary>
    public int FindLargeMotion(ReadOnlySpan<DrawCommand> commands, SKRectI view)
    {
        int firstMovingIndex = commands.Length;
        int next;
        for (int i = 0; i < commands.Length; i = next)
        {
            // A clip or layer counts as one thing, with everything in it.
            bool isGroup = commands[i].Parameters.Kind is DrawCommandKind.Clip or DrawCommandKind.Layer;
            next = i + 1 + (isGroup ? commands[i].Count : 0);
            if (!IsLarge(commands[i].Bounds, view)) continue;

            // A thing that has moved or changed has a new hash, which isn't among the counts of the previous frame.
            ulong hash = 0;
            foreach (ref readonly var command in commands[i..next]) hash = Hashes.Mix(hash, command.Parameters.Hash);
            bool isUnchanged = previousUnchangedFrameCounts.TryGetValue(hash, out int framesBefore);
            int frames = isUnchanged ? framesBefore + 1 : 0;
            unchangedFrameCounts[hash] = frames;

            // Don't stop at the first moving thing: the frames of all others must be counted, too.
            bool isMoving = frames < FramesToRest;
            if (isMoving) firstMovingIndex = Math.Min(firstMovingIndex, i);
        }

        // In the next frame, these counts are the previous ones.
        (unchangedFrameCounts, previousUnchangedFrameCounts) = (previousUnchangedFrameCounts, unchangedFrameCounts);
        unchangedFrameCounts.Clear();
        return firstMovingIndex;
    }

    /// <summary>
    /// Whether it covers more than one eighth of the view. Smaller things are ignored, because it costs little to draw them again.
    /// </summary>
    static bool IsLarge(SKRectI bounds, SKRectI view) => bounds.Width * bounds.Height * 8 > view.Width * view.Height;
}
