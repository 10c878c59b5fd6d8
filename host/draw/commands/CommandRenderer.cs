using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>Turns recorded commands into pixels.</summary>
/// <param name="device">Null without a window.</param>
sealed class CommandRenderer(IGraphicsDevice? device) : IDisposable
{
    /// <summary>
    /// PERF: a layer is drawn in strips of this height. For a layer as large as the window, the renderer would need 13 MB and keep them for
    /// seconds; the strips share 4 MB.
    /// </summary>
    const int LayerStripHeight = 512;

    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    readonly SKPaint paint = new() { StrokeJoin = SKStrokeJoin.Round };
    readonly ColourFilters filters = new();
    readonly PictureBatch batch = new();

    /// <summary>White inside a circle of radius 1 around the origin, and transparent outside, with a soft edge.</summary>
    readonly SKShader softCircle = SKShader.CreateRadialGradient(
        default, 1, [SKColors.White, SKColors.White, SKColors.Transparent], [0, .72f, 1], SKShaderTileMode.Clamp);

    /// <summary>Draws the whole frame on a canvas that is as large as the view.</summary>
    public void RenderAll(SKCanvas canvas, DrawCommands commands)
    {
        var view = commands.View;
        // Only a window is cleared. Any other canvas belongs to the caller, who may have drawn on it.
        Render(canvas, commands, commands.All, view, Matrix3x2.CreateTranslation(-view.Left, -view.Top), clears: device != null);
    }

    /// <summary>Draws some commands of a frame inside an area. Nothing outside of the area changes.</summary>
    /// <param name="part">The commands to draw. Those that don't touch the area are skipped.</param>
    /// <param name="area">In pixels of the world.</param>
    /// <param name="toCanvas">From pixels of the world to pixels of the canvas.</param>
    /// <param name="clears">Whether the area is filled with black first.</param>
    public void Render(
        SKCanvas canvas, DrawCommands commands, ReadOnlySpan<DrawCommand> part, SKRectI area, in Matrix3x2 toCanvas, bool clears)
    {
        int saved = canvas.Save();
        canvas.SetMatrix(ToSkia(toCanvas));
        canvas.ClipRect(area);
        if (clears) canvas.Clear(SKColors.Black);
        batch.Begin(canvas, ToSkia(toCanvas));
        bool usesBatch = canvas.Context != null;  // batches save calls to the graphics card, so they are useless without one
        for (int i = 0; i < part.Length; i++)
        {
            ref readonly var command = ref part[i];
            if (!command.Bounds.IntersectsWith(area))
            {
                bool isGroup = command.Parameters.Kind is DrawCommandKind.Clip or DrawCommandKind.Layer;
                if (isGroup) i += command.Count;  // skips everything in it
                continue;
            }
            if (usesBatch && PictureBatch.CanDraw(command.Parameters))
            {
                batch.Add(command.Parameters, command.Page!.ShaderFor(device));
                continue;
            }

            batch.DrawAdded();  // the pictures that were added so far lie behind this command
            if (command.Parameters.Kind == DrawCommandKind.Layer)
            {
                var layerArea = SKRectI.Intersect(command.Bounds, area);
                if (layerArea.Height > LayerStripHeight)
                {
                    RenderInStrips(canvas, commands, part.Slice(i, command.Count + 1), layerArea, toCanvas);
                    i += command.Count;
                    continue;
                }
            }
            canvas.SetMatrix(ToSkia(command.Parameters.Transform * toCanvas));
            RenderCommand(canvas, command, commands, area, toCanvas);
        }
        batch.DrawAdded();
        canvas.RestoreToCount(saved);
    }

    /// <summary>PERF: draws a tall layer in several strips, one after the other, because each needs less memory than the whole.</summary>
    void RenderInStrips(SKCanvas canvas, DrawCommands commands, ReadOnlySpan<DrawCommand> layer, SKRectI area, in Matrix3x2 toCanvas)
    {
        for (int top = area.Top; top < area.Bottom; top += LayerStripHeight)
        {
            var strip = new SKRectI(area.Left, top, area.Right, Math.Min(top + LayerStripHeight, area.Bottom));
            Render(canvas, commands, layer, strip, toCanvas, clears: false);
            device?.FreeLayers();  // the next strip uses the same memory
        }
    }

    /// <summary>Draws a single command. The canvas already has its transform.</summary>
    void RenderCommand(SKCanvas canvas, in DrawCommand command, DrawCommands commands, SKRectI area, in Matrix3x2 toCanvas)
    {
        ref readonly var parameters = ref command.Parameters;
        float width = (float)parameters.Width;
        paint.Color = parameters.Colour;
        paint.IsAntialias = parameters.Kind != DrawCommandKind.Picture;
        switch (parameters.Kind)
        {
            case DrawCommandKind.Picture or DrawCommandKind.SmoothedPicture or DrawCommandKind.Stretched:
                RenderPicture(canvas, command);
                break;
            case DrawCommandKind.Text:
                paint.Style = width > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
                paint.StrokeWidth = width;
                canvas.DrawText((SKTextBlob)command.Content!, 0, 0, paint);
                paint.Style = SKPaintStyle.Fill;
                break;
            case DrawCommandKind.Area when parameters.CornerRadius > 0:
                canvas.DrawRoundRect(parameters.Target, parameters.CornerRadius, parameters.CornerRadius, paint);
                break;
            case DrawCommandKind.Area when parameters.Blend == SKBlendMode.Modulate:  // coloured light on everything behind the area
                paint.BlendMode = SKBlendMode.Modulate;
                paint.IsAntialias = false;
                canvas.DrawRect(parameters.Target, paint);
                paint.BlendMode = SKBlendMode.SrcOver;
                break;
            case DrawCommandKind.Area:
                canvas.DrawRect(parameters.Target, paint);
                break;
            case DrawCommandKind.Line:
                paint.Style = SKPaintStyle.Stroke;
                paint.StrokeWidth = width;
                canvas.DrawPath(((Shape)command.Content!).Path, paint);
                paint.Style = SKPaintStyle.Fill;
                break;
            case DrawCommandKind.EraseOutsideOval:
                paint.Shader = softCircle;
                paint.BlendMode = SKBlendMode.DstIn;
                canvas.DrawPaint(paint);  // fills the whole clip, because its corners must become transparent
                paint.BlendMode = SKBlendMode.SrcOver;
                paint.Shader = null;
                break;
            case DrawCommandKind.Overlay:
                canvas.SetMatrix(ToSkia(toCanvas));  // an overlay covers the whole view, wherever its object is
                RenderOverlay(canvas, command, commands, area);
                break;
            case DrawCommandKind.Clip:
                canvas.Save();
                canvas.ClipRect(parameters.Target);
                break;
            case DrawCommandKind.Layer:
                canvas.SaveLayer(command.Bounds, paint);
                break;
            case DrawCommandKind.End:
                canvas.Restore();
                break;
        }
    }

    void RenderPicture(SKCanvas canvas, in DrawCommand command)
    {
        ref readonly var parameters = ref command.Parameters;
        var image = command.Page!.ImageFor(device);
        paint.Color = SKColors.White.WithAlpha(parameters.Colour.Alpha);
        paint.ColorFilter = filters.Of(parameters.Colour, parameters.PictureOverlay);
        paint.BlendMode = parameters.Blend;
        if (parameters.Kind == DrawCommandKind.Stretched)
        {
            var lattice = ((Picture)command.Content!).LatticeOf(parameters.Density);
            canvas.DrawImageLattice(image, lattice, parameters.Target, SKFilterMode.Linear, paint);
        }
        else canvas.DrawImage(image, parameters.Source, parameters.Target, Smooth, paint);
        paint.ColorFilter = null;
        paint.BlendMode = SKBlendMode.SrcOver;
    }

    /// <summary>
    /// Covers the view with a colour, but leaves holes in it through which the player sees what is below. PERF: one path with holes takes
    /// half the time of a layer into which the holes are cut.
    /// </summary>
    /// <param name="area">The part of the view that is drawn now. The canvas is clipped to this area.</param>
    void RenderOverlay(SKCanvas canvas, in DrawCommand overlay, DrawCommands commands, SKRectI area)
    {
        var holes = CollectionsMarshal.AsSpan(commands.Holes).Slice(overlay.FirstHole, overlay.Count);
        bool hasHoleInArea = false;
        foreach (var hole in holes)
        {
            var areaWithSmoothEdge = SKRect.Inflate(hole.Area, 1, 1);
            hasHoleInArea |= areaWithSmoothEdge.IntersectsWith(area);
        }
        if (!hasHoleInArea)
        {
            canvas.DrawRect(area, paint);
            return;
        }

        using var builder = new SKPathBuilder { FillType = SKPathFillType.EvenOdd };
        builder.AddRect(SKRectI.Inflate(commands.ClipBounds, 64, 64));  // larger than the view, so its smoothed edges are never seen
        var shapeTransform = ToSkia(overlay.Parameters.Transform);  // a shape has its own coordinates
        foreach (var (shape, holeArea, cornerRadius) in holes)
        {
            if (shape != null) builder.AddPath(shape.Path, in shapeTransform);
            else builder.AddRoundRect(holeArea, cornerRadius, cornerRadius);
        }
        using var path = builder.Detach();
        canvas.DrawPath(path, paint);
    }

    public static SKMatrix ToSkia(in Matrix3x2 m) => new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);

    public void Dispose()
    {
        paint.Dispose();
        filters.Dispose();
        batch.Dispose();
        softCircle.Dispose();
    }
}
