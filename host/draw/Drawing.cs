using SkiaSharp;

namespace Wemble.Host;

/// <summary>Draws the run as it stands: the tree is walked anew each time, nothing has to be reported as changed.</summary>
public sealed class Drawing(Run run) : IDisposable
{
    /// <summary>What has this order or a lower one is ground: it should hardly ever change, and costs next to nothing then.</summary>
    public const int GroundOrder = -100;

    readonly Painter painter = new();
    readonly DrawList list = new(run);
    CommandRenderer? brush;
    Repainter? repainter;
    (Camera? Camera, float Size) roamed;

    internal DrawCommands Commands => painter.Commands;

    /// <summary>How many pixels the last frame in a window painted above the ground.</summary>
    internal long PaintedPixels => repainter?.PaintedPixels ?? 0;

    /// <summary>The last frame in a window was one of a zoom, and is not sharp.</summary>
    internal bool WasHalfResolution => painter.IsHalfResolution;

    /// <summary>PERF: a driver makes its programs when they are first needed. A window that is open before the game is ready has time for that.</summary>
    public void WarmUpShaders(IGraphicsDevice easel) => (repainter = new(easel)).WarmUpShaders();

    /// <summary>Draws in the run's window: only what has changed. Pages that were read ahead go to the card one a frame.</summary>
    public void Paint(IGraphicsDevice easel)
    {
        repainter ??= new(easel);
        var all = list.Collect();
        var before = roamed;
        roamed = (list.DraggedCamera, list.DraggedCamera?.Size ?? 0);
        painter.IsHalfResolution = easel.IsSlow && roamed.Camera == before.Camera && roamed.Size != before.Size;
        painter.AvoidsWaiting = run.Setup.RealTime;
        Write(all);
        if (run.Get<Pictures>().ManagePages(Commands.All, easel) is { } arrived) repainter.WarmUpShaders(arrived);
        repainter.Show(Commands, painter.IsHalfResolution);
    }

    /// <summary>Draws everything, on a canvas as large as the <see cref="Screen"/>.</summary>
    public void Paint(SKCanvas canvas)
    {
        painter.IsHalfResolution = painter.AvoidsWaiting = false;
        Write(list.Collect());
        (brush ??= new(null)).RenderAll(canvas, Commands);
    }

    void Write(DrawGroup all)
    {
        var size = run.Get<Screen>().Size;
        Commands.Begin(SKRectI.Create((int)list.ViewCorner.X, (int)list.ViewCorner.Y, (int)size.X, (int)size.Y));
        Write(all, isGround: false);
    }

    void Write(DrawGroup group, bool isGround)
    {
        foreach (ref readonly var entry in group.Sorted)
        {
            bool lies = isGround || entry.Layer < 0 || entry is { Layer: 0, Order: <= GroundOrder };
            // A plain block may hold a whole scene, ground and all.
            if (entry.Group is { IsLayer: false, Block.ClipArea: null } plain && entry.Layer <= 0)
            {
                Write(plain, lies);
                continue;
            }
            if (!lies) Commands.EndGround();
            if (list.DraggedCamera != null && !entry.IsInDraggedWorld) Commands.EndWorld();
            if (entry.Group is { } inner) WriteBlock(inner, entry, lies);
            else
            {
                var seen = (Drawable)entry.Component!;
                painter.SetTransform(entry.Transform, entry.Alpha * seen.Alpha, seen.Tint);
                seen.Paint(painter);
            }
        }
    }

    void WriteBlock(DrawGroup inner, in DrawEntry entry, bool isGround)
    {
        var cut = inner.Block!.ClipArea;
        painter.SetTransform(entry.Transform, 1, SKColors.White);
        if (cut != null) painter.BeginClip(cut.Value);
        bool couldLack = painter.MaySkipPictures;
        painter.MaySkipPictures |= inner.IsLayer;
        if (inner.IsLayer) painter.BeginLayer(entry.Alpha);
        Write(inner, isGround);
        if (inner.IsLayer) painter.End();
        painter.MaySkipPictures = couldLack;
        if (cut != null) painter.End();
    }

    public void Dispose()
    {
        brush?.Dispose();
        repainter?.Dispose();
    }
}
