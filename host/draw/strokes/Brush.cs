/*
 * Paints strokes onto a Skia canvas, either the whole view or only those that touch an area of the
 * world. Paint walks them in order: while the canvas has a graphics context, those that
 * PictureBatch takes are gathered, and the others go one by one through Play, which hands pictures
 * and veils to methods of their own. The batch is drawn before each of these, so that the order on
 * the canvas stays that of the list. A Cut or a Layer stays open until its End. They share one
 * paint, so code that changes its style, shader, filter or blend mode must set it back.
 */
using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>Turns strokes into pixels.</summary>
/// <param name="easel">Null without a window.</param>
sealed class Brush(IEasel? easel) : IDisposable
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
    public void PaintAll(SKCanvas canvas, Strokes strokes) =>
        Paint(canvas, strokes, strokes.All, strokes.View, Matrix3x2.CreateTranslation(-strokes.View.Left, -strokes.View.Top), clears: easel != null);

    /// <summary>Plays, in their order, those strokes of a part that touch an area. Nothing outside it changes.</summary>
    /// <param name="onto">From pixels of the world to the canvas.</param>
    public void Paint(SKCanvas canvas, Strokes strokes, ReadOnlySpan<Stroke> part, SKRectI area, in Matrix3x2 onto, bool clears)
    {
        // Save returns the depth before it. RestoreToCount goes back to that depth at the end,
        // which also closes a Cut or Layer whose End isn't in the part.
        int before = canvas.Save();
        canvas.SetMatrix(ToSkia(onto));
        // Set after the matrix, so the area is in pixels of the world. The clip limits the clear
        // as well.
        canvas.ClipRect(area);
        if (clears) canvas.Clear(SKColors.Black);
        batch.Begin(canvas, ToSkia(onto));
        bool batches = canvas.Context != null;  // without a card there are no calls to save
        for (int i = 0; i < part.Length; i++)
        {
            ref readonly var stroke = ref part[i];
            if (!stroke.Bounds.IntersectsWith(area))
            {
                // Count reaches up to the matching End and includes it. Without this jump the
                // content would be painted without its clip or layer, and the End would restore
                // one level too many.
                if (stroke.Form.Kind is StrokeKind.Cut or StrokeKind.Layer) i += stroke.Count;
            }
            else if (batches && PictureBatch.Takes(stroke.Form)) batch.Add(stroke.Form, stroke.Page!.Shader(easel));
            else if (stroke.Form.Kind == StrokeKind.Layer && SKRectI.Intersect(stroke.Bounds, area) is var layer && layer.Height > LayerRows)
            {
                // What was gathered so far lies below the layer, and the inner Paint begins this
                // same batch anew. So it is drawn first, and begun again after the bands.
                batch.Draw();
                // A layer from row 0 to 1200 gives bands of 512, 512 and 176 rows. The inner Paint
                // meets the same layer first in its slice, but within a band at most 512 rows are
                // left of it, so it isn't split again.
                for (int top = layer.Top; top < layer.Bottom; top += LayerRows)
                {
                    var band = new SKRectI(layer.Left, top, layer.Right, Math.Min(top + LayerRows, layer.Bottom));
                    Paint(canvas, strokes, part.Slice(i, stroke.Count + 1), band, onto, clears: false);
                    easel?.FreeLayers();
                }
                i += stroke.Count;
                batch.Begin(canvas, ToSkia(onto));
            }
            else
            {
                batch.Draw();
                // The left factor applies first: from the stroke's own place to the world, then to
                // the canvas.
                canvas.SetMatrix(ToSkia(stroke.Form.Place * onto));
                Play(canvas, stroke, strokes, area, onto);
            }
        }
        batch.Draw();
        canvas.RestoreToCount(before);
    }

    /// <summary>
    /// Expects the matrix to be set to the stroke's place. The stroke width may stay behind on the
    /// paint, because it has no effect while the style is Fill.
    /// </summary>
    void Play(SKCanvas canvas, in Stroke stroke, Strokes strokes, SKRectI area, in Matrix3x2 onto)
    {
        ref readonly var form = ref stroke.Form;
        float width = (float)form.Width;
        paint.Color = form.Colour;
        paint.IsAntialias = form.Kind != StrokeKind.Picture;
        switch (form.Kind)
        {
            case StrokeKind.Picture or StrokeKind.SmoothedPicture or StrokeKind.Stretched:
                PlayPicture(canvas, stroke);
                break;
            // The outline is centred on the edge of the letters: a width of 4 makes them 2 thicker
            // on each side.
            case StrokeKind.Words:
                (paint.Style, paint.StrokeWidth) = (width > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill, width);
                canvas.DrawText((SKTextBlob)stroke.Thing!, 0, 0, paint);
                paint.Style = SKPaintStyle.Fill;
                break;
            // Here the width is the radius of the corners.
            case StrokeKind.Area when width > 0:
                canvas.DrawRoundRect(form.Target, width, width, paint);
                break;
            case StrokeKind.Area when form.Blend == SKBlendMode.Modulate:
                (paint.BlendMode, paint.IsAntialias) = (SKBlendMode.Modulate, false);
                canvas.DrawRect(form.Target, paint);
                paint.BlendMode = SKBlendMode.SrcOver;
                break;
            case StrokeKind.Area:
                canvas.DrawRect(form.Target, paint);
                break;
            case StrokeKind.Line:
                (paint.Style, paint.StrokeWidth) = (SKPaintStyle.Stroke, width);
                canvas.DrawPath(((Shape)stroke.Thing!).Path, paint);
                paint.Style = SKPaintStyle.Fill;
                break;
            case StrokeKind.SoftOval:
                // DstIn multiplies what is already there by the gradient's alpha: all of it stays
                // up to .72 of the radius, half at .86, nothing from 1 on. The stroke's place
                // stretches the unit circle to an oval.
                paint.Shader = softRound;
                paint.BlendMode = SKBlendMode.DstIn;
                canvas.DrawPaint(paint);  // all that the cut leaves: the corners are cleared
                paint.BlendMode = SKBlendMode.SrcOver;
                paint.Shader = null;
                break;
            case StrokeKind.Veil:
                // The area, the room and the rounded holes are in pixels of the world, so the
                // veil's own place must not apply to them.
                canvas.SetMatrix(ToSkia(onto));
                PlayVeil(canvas, stroke, strokes, area);
                break;
            case StrokeKind.Cut:
                canvas.Save();
                canvas.ClipRect(form.Target);
                break;
            case StrokeKind.Layer:
                // The paint's alpha applies to the layer as a whole when End restores it, so
                // overlapping strokes inside don't show through each other.
                canvas.SaveLayer(stroke.Bounds, paint);
                break;
            case StrokeKind.End:
                canvas.Restore();
                break;
        }
    }

    void PlayPicture(SKCanvas canvas, in Stroke stroke)
    {
        ref readonly var form = ref stroke.Form;
        var pixels = stroke.Page!.Pixels(easel);
        // For an image Skia takes only the alpha from the paint's colour. The tint has to come
        // through the filter.
        paint.Color = SKColors.White.WithAlpha(form.Colour.Alpha);
        paint.ColorFilter = filters.Of(form.Colour, form.Wash);
        paint.BlendMode = form.Blend;
        if (form.Kind != StrokeKind.Stretched) canvas.DrawImage(pixels, form.Source, form.Target, Smooth, paint);
        else canvas.DrawImageLattice(pixels, ((Picture)stroke.Thing!).LatticeOf((float)form.Width), form.Target, SKFilterMode.Linear, paint);
        paint.ColorFilter = null;
        paint.BlendMode = SKBlendMode.SrcOver;
    }

    /// <summary>One path with holes costs half of a layer that is cut open.</summary>
    void PlayVeil(SKCanvas canvas, in Stroke veil, Strokes strokes, SKRectI area)
    {
        // This looks straight into the list, so no hole may be added while the span is in use.
        var holes = System.Runtime.InteropServices.CollectionsMarshal.AsSpan(strokes.Holes).Slice(veil.First, veil.Count);
        bool isOpen = false;
        foreach (var hole in holes) isOpen |= SKRect.Inflate(hole.Area, 1, 1).IntersectsWith(area);
        if (!isOpen)
        {
            canvas.DrawRect(area, paint);
            return;
        }
        // With EvenOdd a point is painted if an odd number of outlines surround it: one for the
        // veil alone, two inside a hole, which stays open, and three where two holes overlap.
        using var path = new SKPathBuilder { FillType = SKPathFillType.EvenOdd };
        path.AddRect(SKRectI.Inflate(strokes.Room, Cells.Side, Cells.Side));
        var place = ToSkia(veil.Form.Place);
        foreach (var (shape, around, round) in holes)
        {
            // Only shapes are moved by the veil's place.
            if (shape != null) path.AddPath(shape.Path, in place);
            else path.AddRoundRect(around, round, round);
        }
        using var open = path.Detach();
        canvas.DrawPath(open, paint);
    }

    /// <summary>
    /// Matrix3x2 multiplies row vectors, x' = x * M11 + y * M21 + M31, while SKMatrix takes its
    /// values row by row for columns. So M21 comes second and M12 fourth.
    /// </summary>
    public static SKMatrix ToSkia(in Matrix3x2 m) => new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);

    public void Dispose()
    {
        paint.Dispose();
        filters.Dispose();
        batch.Dispose();
        softRound.Dispose();
    }
}
