using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>Turns strokes into pixels.</summary>
/// <param name="easel">Null without a window.</param>
sealed class CommandRenderer(IGraphicsDevice? easel) : IDisposable
{
    /// <summary>PERF: the renderer rounds a layer's size up, to 13 MB for a whole window, and keeps them for seconds. A high one is painted in bands that share 4 MB.</summary>
    const int LayerRows = 512;

    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    readonly SKPaint paint = new() { StrokeJoin = SKStrokeJoin.Round };
    readonly ColourFilters filters = new();
    readonly PictureBatch batch = new();

    // Around the origin, one unit wide on each side.
    readonly SKShader softRound = SKShader.CreateRadialGradient(
        default, 1, [SKColors.White, SKColors.White, SKColors.Transparent], [0, .72f, 1], SKShaderTileMode.Clamp);

    /// <summary>The whole view, on a canvas of its size.</summary>
    public void RenderAll(SKCanvas canvas, DrawCommands strokes) =>
        Render(canvas, strokes, strokes.All, strokes.View, Matrix3x2.CreateTranslation(-strokes.View.Left, -strokes.View.Top), clears: easel != null);

    /// <summary>Plays, in their order, those strokes of a part that touch an area. Nothing outside it changes.</summary>
    /// <param name="onto">From pixels of the world to the canvas.</param>
    public void Render(SKCanvas canvas, DrawCommands strokes, ReadOnlySpan<DrawCommand> part, SKRectI area, in Matrix3x2 onto, bool clears)
    {
        int before = canvas.Save();
        canvas.SetMatrix(ToSkia(onto));
        canvas.ClipRect(area);
        if (clears) canvas.Clear(SKColors.Black);
        batch.Begin(canvas, ToSkia(onto));
        bool batches = canvas.Context != null;  // without a card there are no calls to save
        for (int i = 0; i < part.Length; i++)
        {
            ref readonly var stroke = ref part[i];
            if (!stroke.Bounds.IntersectsWith(area))
            {
                if (stroke.Parameters.Kind is DrawCommandKind.Clip or DrawCommandKind.Layer) i += stroke.Count;
            }
            else if (batches && PictureBatch.CanDraw(stroke.Parameters)) batch.Add(stroke.Parameters, stroke.Page!.ShaderFor(easel));
            else if (stroke.Parameters.Kind == DrawCommandKind.Layer && SKRectI.Intersect(stroke.Bounds, area) is var layer && layer.Height > LayerRows)
            {
                batch.Draw();
                for (int top = layer.Top; top < layer.Bottom; top += LayerRows)
                {
                    var band = new SKRectI(layer.Left, top, layer.Right, Math.Min(top + LayerRows, layer.Bottom));
                    Render(canvas, strokes, part.Slice(i, stroke.Count + 1), band, onto, clears: false);
                    easel?.FreeLayers();
                }
                i += stroke.Count;
                batch.Begin(canvas, ToSkia(onto));
            }
            else
            {
                batch.Draw();
                canvas.SetMatrix(ToSkia(stroke.Parameters.Transform * onto));
                Play(canvas, stroke, strokes, area, onto);
            }
        }
        batch.Draw();
        canvas.RestoreToCount(before);
    }

    void Play(SKCanvas canvas, in DrawCommand stroke, DrawCommands strokes, SKRectI area, in Matrix3x2 onto)
    {
        ref readonly var form = ref stroke.Parameters;
        float width = (float)form.Width;
        paint.Color = form.Colour;
        paint.IsAntialias = form.Kind != DrawCommandKind.Picture;
        switch (form.Kind)
        {
            case DrawCommandKind.Picture or DrawCommandKind.SmoothedPicture or DrawCommandKind.Stretched:
                PlayPicture(canvas, stroke);
                break;
            case DrawCommandKind.Text:
                (paint.Style, paint.StrokeWidth) = (width > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill, width);
                canvas.DrawText((SKTextBlob)stroke.Content!, 0, 0, paint);
                paint.Style = SKPaintStyle.Fill;
                break;
            case DrawCommandKind.Area when width > 0:
                canvas.DrawRoundRect(form.Target, width, width, paint);
                break;
            case DrawCommandKind.Area when form.Blend == SKBlendMode.Modulate:
                (paint.BlendMode, paint.IsAntialias) = (SKBlendMode.Modulate, false);
                canvas.DrawRect(form.Target, paint);
                paint.BlendMode = SKBlendMode.SrcOver;
                break;
            case DrawCommandKind.Area:
                canvas.DrawRect(form.Target, paint);
                break;
            case DrawCommandKind.Line:
                (paint.Style, paint.StrokeWidth) = (SKPaintStyle.Stroke, width);
                canvas.DrawPath(((Shape)stroke.Content!).Path, paint);
                paint.Style = SKPaintStyle.Fill;
                break;
            case DrawCommandKind.SoftOval:
                paint.Shader = softRound;
                paint.BlendMode = SKBlendMode.DstIn;
                canvas.DrawPaint(paint);  // all that the cut leaves: the corners are cleared
                paint.BlendMode = SKBlendMode.SrcOver;
                paint.Shader = null;
                break;
            case DrawCommandKind.Overlay:
                canvas.SetMatrix(ToSkia(onto));
                PlayVeil(canvas, stroke, strokes, area);
                break;
            case DrawCommandKind.Clip:
                canvas.Save();
                canvas.ClipRect(form.Target);
                break;
            case DrawCommandKind.Layer:
                canvas.SaveLayer(stroke.Bounds, paint);
                break;
            case DrawCommandKind.End:
                canvas.Restore();
                break;
        }
    }

    void PlayPicture(SKCanvas canvas, in DrawCommand stroke)
    {
        ref readonly var form = ref stroke.Parameters;
        var pixels = stroke.Page!.ImageFor(easel);
        paint.Color = SKColors.White.WithAlpha(form.Colour.Alpha);
        paint.ColorFilter = filters.Of(form.Colour, form.Overlay);
        paint.BlendMode = form.Blend;
        if (form.Kind != DrawCommandKind.Stretched) canvas.DrawImage(pixels, form.Source, form.Target, Smooth, paint);
        else canvas.DrawImageLattice(pixels, ((Picture)stroke.Content!).LatticeOf((float)form.Width), form.Target, SKFilterMode.Linear, paint);
        paint.ColorFilter = null;
        paint.BlendMode = SKBlendMode.SrcOver;
    }

    /// <summary>One path with holes costs half of a layer that is cut open.</summary>
    void PlayVeil(SKCanvas canvas, in DrawCommand veil, DrawCommands strokes, SKRectI area)
    {
        var holes = System.Runtime.InteropServices.CollectionsMarshal.AsSpan(strokes.Holes).Slice(veil.FirstHole, veil.Count);
        bool isOpen = false;
        foreach (var hole in holes) isOpen |= SKRect.Inflate(hole.Area, 1, 1).IntersectsWith(area);
        if (!isOpen)
        {
            canvas.DrawRect(area, paint);
            return;
        }
        using var path = new SKPathBuilder { FillType = SKPathFillType.EvenOdd };
        path.AddRect(SKRectI.Inflate(strokes.ClipBounds, Cells.Side, Cells.Side));
        var place = ToSkia(veil.Parameters.Transform);
        foreach (var (shape, around, round) in holes)
        {
            if (shape != null) path.AddPath(shape.Path, in place);
            else path.AddRoundRect(around, round, round);
        }
        using var open = path.Detach();
        canvas.DrawPath(open, paint);
    }

    public static SKMatrix ToSkia(in Matrix3x2 m) => new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);

    public void Dispose()
    {
        paint.Dispose();
        filters.Dispose();
        batch.Dispose();
        softRound.Dispose();
    }
}
