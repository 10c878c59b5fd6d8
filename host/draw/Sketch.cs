using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>
/// Builds a picture out of shapes and other pictures while the game is running. It is used for things that depend on a level's form, such
/// as the board. The steps are only recorded; the pixels are made when the picture is first shown.
/// </summary>
public sealed class Sketch(float width, float height)
{
    /// <summary>
    /// Each step draws on a canvas. Its second argument is the density: how many pixels the canvas has for one of the sketch.
    /// </summary>
    readonly List<Action<SKCanvas, float>> steps = [];

    /// <summary>Fills a shape with a gradient.</summary>
    /// <param name="top">The colour at the top of the sketch.</param>
    /// <param name="bottom">The colour at the bottom of the sketch.</param>
    /// <param name="down">How far the shape is moved down, for example for a shadow.</param>
    public Sketch Fill(Shape shape, SKColor top, SKColor bottom, float down = 0, float blur = 0)
    {
        steps.Add((canvas, _) =>
        {
            using var gradient = SKShader.CreateLinearGradient(new(0, 0), new(0, height), [top, bottom], SKShaderTileMode.Clamp);
            using var blurFilter = blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur) : null;
            using var paint = new SKPaint { IsAntialias = true, Shader = gradient, MaskFilter = blurFilter };
            canvas.Save();
            canvas.Translate(0, down);
            canvas.DrawPath(shape.Path, paint);
            canvas.Restore();
        });
        return this;
    }

    public Sketch Fill(Shape shape, SKColor colour, float down = 0, float blur = 0) => Fill(shape, colour, colour, down, blur);

    /// <summary>Draws pictures, each with its upper left corner at the given place. They are visible only inside the shape.</summary>
    public Sketch Place(Shape within, IReadOnlyList<(Picture Picture, Vector2 Corner)> pictures)
    {
        steps.Add((canvas, density) =>
        {
            canvas.Save();
            canvas.ClipPath(within.Path, antialias: true);
            foreach (var (picture, corner) in pictures)
            {
                var stored = picture.SizeFor(density);
                var target = picture.DrawnArea;
                target.Offset(corner.X, corner.Y);
                canvas.DrawImage(stored.Page.Read(), stored.Source, target, new SKSamplingOptions(SKFilterMode.Linear));
            }
            canvas.Restore();
        });
        return this;
    }

    /// <param name="density">
    /// How many pixels the picture has for one pixel of the sketch. Screens with more pixels get twice as many.
    /// </param>
    public SketchedPicture Finish(string name, float density = 1) =>
        new(name, width, height, density, makePage: pageDensity => new(() => Draw(pageDensity)));

    SKImage Draw(float density)
    {
        using var surface = SKSurface.Create(new SKImageInfo((int)MathF.Ceiling(width * density), (int)MathF.Ceiling(height * density)))!;
        surface.Canvas.Scale(density);
        foreach (var step in steps) step(surface.Canvas, density);
        return surface.Snapshot();
    }
}

/// <summary>A picture that was made by a <see cref="Sketch"/>. Whoever made it must dispose it, to free its pixels.</summary>
public sealed class SketchedPicture : IDisposable
{
    /// <param name="makePage">Makes the image that stores the picture. Each density needs an image of its own size.</param>
    internal SketchedPicture(string name, float width, float height, float density, Func<float, PicturePage> makePage)
    {
        StoredPicture InDensity(float d) => new(makePage(d), Source: new(0, 0, width * d, height * d), Density: d);
        Picture = new(name, width, height)
        {
            DrawnArea = new(0, 0, width, height),
            StoredSizes = [InDensity(density), InDensity(density * 2)],  // the second one is for screens with more pixels
        };
    }

    public Picture Picture { get; }

    public void Dispose()
    {
        foreach (var stored in Picture.StoredSizes) stored.Page.Release();
    }
}
