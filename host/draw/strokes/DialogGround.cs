namespace Wemble.Host;

/// <summary>
/// PERF: behind a dialog the whole scene counts as ground, and with it the dialog's own first strokes for as long as they rest:
/// what moves in front of them begins with a copy.
/// </summary>
sealed class DialogGround
{
    const int FramesToSettle = 20, MostStrokes = 16;

    readonly (ulong Hash, int Frames)[] rested = new (ulong, int)[MostStrokes];

    /// <summary>Once a frame: how many of its strokes are ground.</summary>
    public int Length(Strokes strokes)
    {
        if (strokes.Veiled <= strokes.Ground.Length) return strokes.Ground.Length;
        var dialog = strokes.All[strokes.Veiled..];
        int resting = 0;
        for (int i = 0; i < Math.Min(dialog.Length, MostStrokes) && dialog[i].Form.Kind is not (StrokeKind.Cut or StrokeKind.Layer); i++)
        {
            ulong hash = dialog[i].Form.Hash;
            rested[i] = (hash, rested[i].Hash == hash ? Math.Min(rested[i].Frames + 1, FramesToSettle) : 0);
            if (resting == i && rested[i].Frames == FramesToSettle) resting++;
        }
        return strokes.Veiled + resting;
    }
}
