using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>Each kind of stroke that a level's bursts need, once, where nobody sees it.</summary>
static class Rehearsal
{
    /// <summary>What every frame is full of.</summary>
    public static void PlayPicture(Brush brush, SKCanvas canvas, PicturePage page)
    {
        var strokes = new Strokes();
        var area = SKRectI.Create(Cells.Side, Cells.Side);
        strokes.Begin(area);
        strokes.Add(new()
        {
            Form = new() { Kind = StrokeKind.Picture, Blend = SKBlendMode.SrcOver, Place = Matrix3x2.CreateScale(1.3f), Source = new(8, 8, 24, 24), Target = new(8, 8, 24, 24), Colour = SKColors.White },
            Bounds = area, Page = page,
        });
        brush.PaintAll(canvas, strokes);
    }

    public static void Play(Brush brush, SKCanvas canvas, PicturePage page)
    {
        var strokes = new Strokes();
        var area = SKRectI.Create(Cells.Side, Cells.Side);
        var square = new SKRect(8, 8, 24, 24);
        var shape = new Shape([[new(8, 8), new(40, 8), new(40, 24), new(24, 24), new(24, 40), new(8, 40)]], 4);
        void Add(StrokeKind kind, Matrix3x2 place, SKColor colour, SKBlendMode blend = SKBlendMode.SrcOver, SKColor wash = default, float width = 0) =>
            strokes.Add(new()
            {
                Form = new() { Kind = kind, Blend = blend, Place = place, Source = square, Target = square, Colour = colour, Wash = wash, Width = width },
                Bounds = area, Page = page, Thing = shape,
            });

        strokes.Begin(area);
        foreach (var place in (Matrix3x2[])[Matrix3x2.CreateScale(1.3f), Matrix3x2.CreateRotation(.3f)])
        {
            foreach (var colour in (SKColor[])[SKColors.White, SKColors.White.WithAlpha(128)])
            {
                Add(StrokeKind.Picture, place, colour);
                Add(StrokeKind.Picture, place, colour, SKBlendMode.Plus);
                Add(StrokeKind.Picture, place, colour, wash: SKColors.White.WithAlpha(128));
                Add(StrokeKind.SmoothedPicture, place, colour);
            }
            Add(StrokeKind.Area, place, SKColors.Black.WithAlpha(128));
            Add(StrokeKind.Line, place, SKColors.White.WithAlpha(128), width: 4);
        }
        brush.PaintAll(canvas, strokes);
        shape.Path.Dispose();
    }
}
