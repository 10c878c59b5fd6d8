/*
 * Draws a few small strokes so that the graphics driver builds its programs before they are needed
 * in play. Both methods take the same path: they begin a new command list with an area of one
 * cell, add commands to it and let the renderer draw them all at once. The strokes do land on the
 * canvas that the caller passes.
 */
using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>Strokes that nobody sees: the driver makes its programs for them.</summary>
static class ShaderWarmUp
{
    /// <summary>What every frame is full of.</summary>
    public static void DrawPicture(CommandRenderer brush, SKCanvas canvas, PicturePage page)
    {
        var strokes = new DrawCommands();
        var area = SKRectI.Create(Cells.Side, Cells.Side);
        strokes.Begin(area);
        // The scale takes the square from 8..24 to 10.4..31.2, so the picture is really resampled
        // instead of copied pixel for pixel.
        strokes.Add(new()
        {
            Parameters = new() { Kind = DrawCommandKind.Picture, Blend = SKBlendMode.SrcOver, Transform = Matrix3x2.CreateScale(1.3f), Source = new(8, 8, 24, 24), Target = new(8, 8, 24, 24), Colour = SKColors.White },
            Bounds = area, Page = page,
        });
        brush.RenderAll(canvas, strokes);
    }

    /// <summary>Each kind that a level's bursts need, once.</summary>
    public static void DrawAllKinds(CommandRenderer brush, SKCanvas canvas, PicturePage page)
    {
        var strokes = new DrawCommands();
        var area = SKRectI.Create(Cells.Side, Cells.Side);
        var square = new SKRect(8, 8, 24, 24);
        var shape = new Shape([[new(8, 8), new(40, 8), new(40, 24), new(24, 24), new(24, 40), new(8, 40)]], 4);
        // Captures the list, so it may only be called after Begin. Whatever the kind, a command
        // gets the same square, page and shape.
        void Add(DrawCommandKind kind, Matrix3x2 place, SKColor colour, SKBlendMode blend = SKBlendMode.SrcOver, SKColor wash = default, float width = 0) =>
            strokes.Add(new()
            {
                Parameters = new() { Kind = kind, Blend = blend, Transform = place, Source = square, Target = square, Colour = colour, Overlay = wash, Width = width },
                Bounds = area, Page = page, Content = shape,
            });

        strokes.Begin(area);
        // Each transform gives two colours with four pictures each, an area and a line: 10
        // commands, so 20 in all.
        foreach (var place in (Matrix3x2[])[Matrix3x2.CreateScale(1.3f), Matrix3x2.CreateRotation(.3f)])
        {
            foreach (var colour in (SKColor[])[SKColors.White, SKColors.White.WithAlpha(128)])
            {
                Add(DrawCommandKind.Picture, place, colour);
                Add(DrawCommandKind.Picture, place, colour, SKBlendMode.Plus);
                Add(DrawCommandKind.Picture, place, colour, wash: SKColors.White.WithAlpha(128));
                Add(DrawCommandKind.SmoothedPicture, place, colour);
            }
            Add(DrawCommandKind.Area, place, SKColors.Black.WithAlpha(128));
            Add(DrawCommandKind.Line, place, SKColors.White.WithAlpha(128), width: 4);
        }
        brush.RenderAll(canvas, strokes);
        // Only after RenderAll, because the commands refer to the shape until they are drawn.
        shape.Path.Dispose();
    }
}
