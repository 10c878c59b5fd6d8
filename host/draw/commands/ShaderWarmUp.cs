using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>Draws things that nobody sees. This makes the graphics driver compile the shaders that will be needed soon.</summary>
static class ShaderWarmUp
{
    /// <summary>
    /// Draws a scaled picture, so that the graphics driver compiles the shader for such pictures. The game's first frame covers it.
    /// </summary>
    public static void ForPictures(CommandRenderer renderer, SKCanvas canvas, PicturePage page)
    {
        var commands = new DrawCommands();
        var area = SKRectI.Create(Cells.Side, Cells.Side);
        var square = new SKRect(8, 8, 24, 24);
        commands.Begin(area);
        commands.Add(new()
        {
            Parameters = new()
            {
                Kind = DrawCommandKind.Picture, Blend = SKBlendMode.SrcOver, Transform = Matrix3x2.CreateScale(1.3f),
                Source = square, Target = square, Colour = SKColors.White,
            },
            Bounds = area, Page = page,
        });
        renderer.RenderAll(canvas, commands);
    }

    /// <summary>Draws one command of each kind that particle effects need, so that the graphics driver compiles their shaders.</summary>
    public static void ForEffects(CommandRenderer renderer, SKCanvas canvas, PicturePage page)
    {
        var commands = new DrawCommands();
        var area = SKRectI.Create(Cells.Side, Cells.Side);
        var square = new SKRect(8, 8, 24, 24);
        var shape = new Shape([[new(8, 8), new(40, 8), new(40, 24), new(24, 24), new(24, 40), new(8, 40)]], 4);

        commands.Begin(area);
        // Once scaled and once rotated, because the driver may need different shaders for them. The numbers themselves don't matter.
        foreach (var transform in (Matrix3x2[])[Matrix3x2.CreateScale(1.3f), Matrix3x2.CreateRotation(.3f)])
        {
            foreach (var colour in (SKColor[])[SKColors.White, SKColors.White.WithAlpha(128)])
            {
                Add(DrawCommandKind.Picture, transform, colour);
                Add(DrawCommandKind.Picture, transform, colour, SKBlendMode.Plus);
                Add(DrawCommandKind.Picture, transform, colour, overlay: SKColors.White.WithAlpha(128));
                Add(DrawCommandKind.SmoothedPicture, transform, colour);
            }
            Add(DrawCommandKind.Area, transform, SKColors.Black.WithAlpha(128));
            Add(DrawCommandKind.Line, transform, SKColors.White.WithAlpha(128), width: 4);
        }
        renderer.RenderAll(canvas, commands);
        shape.Path.Dispose();

        void Add(
            DrawCommandKind kind, Matrix3x2 transform, SKColor colour, SKBlendMode blend = SKBlendMode.SrcOver,
            SKColor overlay = default, float width = 0)
        {
            commands.Add(new()
            {
                Parameters = new()
                {
                    Kind = kind, Blend = blend, Transform = transform, Source = square, Target = square,
                    Colour = colour, PictureOverlay = overlay, Width = width,
                },
                Bounds = area, Page = page, Content = shape,
            });
        }
    }
}
