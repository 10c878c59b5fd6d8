using SkiaSharp;

namespace Wemble.Host;

/// <summary>Draws the run as it stands: the tree is walked anew each time, nothing has to be reported as changed.</summary>
public sealed class Drawing(Run run) : IDisposable
{
    /// <summary>What has this order or a lower one is ground: it should hardly ever change, and costs next to nothing then.</summary>
    public const int GroundOrder = -100;

    readonly Painter painter = new();
    readonly DrawList list = new(run);
    Brush? brush;
    Repainter? repainter;
    (Camera? Camera, float Size) roamed;

    internal Strokes Strokes => painter.Strokes;

    /// <summary>How many pixels the last frame in a window painted above the ground.</summary>
    internal long Painted => repainter?.Painted ?? 0;

    /// <summary>The last frame in a window was one of a zoom, and is not sharp.</summary>
    internal bool WasRough => painter.IsRough;

    /// <summary>PERF: a driver makes its programs when they are first needed. A window that is open before the game is ready has time for that.</summary>
    public void Rehearse(IEasel easel) => (repainter = new(easel)).Rehearse();

    /// <summary>Draws in the run's window: only what has changed. Pages that were read ahead go to the card one a frame.</summary>
    public void Paint(IEasel easel)
    {
        repainter ??= new(easel);
        var all = list.Gather();
        var before = roamed;
        roamed = (list.Roaming, list.Roaming?.Size ?? 0);
        painter.IsRough = easel.IsSlow && roamed.Camera == before.Camera && roamed.Size != before.Size;
        painter.Hurries = run.Setup.RealTime;
        Write(all);
        if (run.Get<Pictures>().Tend(Strokes.All, easel) is { } arrived) repainter.Rehearse(arrived);
        repainter.Show(Strokes, painter.IsRough);
    }

    /// <summary>Draws everything, on a canvas as large as the <see cref="Screen"/>.</summary>
    public void Paint(SKCanvas canvas)
    {
        painter.IsRough = painter.Hurries = false;
        Write(list.Gather());
        (brush ??= new(null)).PaintAll(canvas, Strokes);
    }

    void Write(DrawGroup all)
    {
        var size = run.Get<Screen>().Size;
        Strokes.Begin(SKRectI.Create((int)list.Corner.X, (int)list.Corner.Y, (int)size.X, (int)size.Y));
        Write(all, isGround: false);
    }

    void Write(DrawGroup group, bool isGround)
    {
        foreach (ref readonly var entry in group.Sorted)
        {
            bool lies = isGround || entry.Layer < 0 || entry is { Layer: 0, Order: <= GroundOrder };
            // A plain block may hold a whole scene, ground and all.
            if (entry.Group is { IsLayer: false, Block.Cut: null } plain && entry.Layer <= 0)
            {
                Write(plain, lies);
                continue;
            }
            if (!lies) Strokes.EndGround();
            if (list.Roaming != null && !entry.Slides) Strokes.EndWorld();
            if (entry.Group is { } inner) WriteBlock(inner, entry, lies);
            else
            {
                var seen = (Seen)entry.Thing!;
                painter.Stand(entry.Place, entry.Alpha * seen.Alpha, seen.Tint);
                seen.Paint(painter);
            }
        }
    }

    void WriteBlock(DrawGroup inner, in DrawEntry entry, bool isGround)
    {
        var cut = inner.Block!.Cut;
        painter.Stand(entry.Place, 1, SKColors.White);
        if (cut != null) painter.BeginCut(cut.Value);
        bool couldLack = painter.MayLack;
        painter.MayLack |= inner.IsLayer;
        if (inner.IsLayer) painter.BeginLayer(entry.Alpha);
        Write(inner, isGround);
        if (inner.IsLayer) painter.End();
        painter.MayLack = couldLack;
        if (cut != null) painter.End();
    }

    public void Dispose()
    {
        brush?.Dispose();
        repainter?.Dispose();
    }
}
