using SkiaSharp;

namespace Wemble.Host;

/// <summary>Draws the run as it stands: the tree is walked anew each time, nothing has to be reported as changed.</summary>
public sealed class Drawing(Run run) : IDisposable
{
    readonly Painter painter = new();
    readonly DrawList list = new(run);

    /// <summary>Draws on a surface of a graphics card. Pages that were read ahead go there one a frame.</summary>
    public void Paint(SKCanvas canvas, Func<SKImage, SKImage> upload)
    {
        painter.Upload = upload;
        painter.Now = run.Clock.Real;
        Paint(canvas);
        painter.Upload = null;
        run.Get<Pictures>().TendCard(upload);
    }

    public void Paint(SKCanvas canvas)
    {
        canvas.ResetMatrix();
        painter.Begin(canvas);
        painter.Size = run.Get<Screen>().Size;
        Paint(list.Gather());
    }

    void Paint(DrawGroup group)
    {
        foreach (ref readonly var entry in group.Sorted) Paint(entry);
    }

    internal void Paint(in DrawEntry entry)
    {
        if (entry.Group is { } inner)
        {
            PaintInner(inner, entry);
            return;
        }
        var seen = (Seen)entry.Thing!;
        painter.Stand(entry.Place, entry.Alpha * seen.Alpha, seen.Tint);
        seen.Paint(painter);
    }

    void PaintInner(DrawGroup inner, in DrawEntry entry)
    {
        var block = inner.Block!;
        if (!inner.IsLayer && block.Cut == null)
        {
            if (block is Backdrop backdrop && entry.Alpha > .998f) backdrop.Paint(inner.Sorted, this, painter);
            else Paint(inner);
            return;
        }
        int before = painter.Save();
        if (block.Cut is { } cut)
        {
            painter.Stand(entry.Place, 1, SKColors.White);
            painter.Cut(cut);
        }
        if (inner.IsLayer) painter.SaveAsOne(entry.Alpha);
        Paint(inner);
        painter.Restore(before);
    }

    public void Dispose() => painter.Dispose();
}
