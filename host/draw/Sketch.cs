using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>
/// A picture made of shapes and other pictures while the game runs, for what depends on a level's form. Its pixels are made
/// once, when it is first seen.
/// </summary>
public sealed class Sketch(float width, float height)
{
    readonly List<Action<SKCanvas, float>> strokes = [];

    /// <summary>From a colour at the top of the sketch to another at its foot.</summary>
    public Sketch Fill(Shape shape, SKColor top, SKColor foot, float down = 0, float blur = 0)
    {
        strokes.Add((canvas, _) =>
        {
            using var shader = SKShader.CreateLinearGradient(new(0, 0), new(0, height), [top, foot], SKShaderTileMode.Clamp);
            using var soft = blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur) : null;
            using var paint = new SKPaint { IsAntialias = true, Shader = shader, MaskFilter = soft };
            canvas.Save();
            canvas.Translate(0, down);
            canvas.DrawPath(shape.Path, paint);
            canvas.Restore();
        });
        return this;
    }

    public Sketch Fill(Shape shape, SKColor colour, float down = 0, float blur = 0) => Fill(shape, colour, colour, down, blur);

    /// <summary>Pictures by their upper left corners; nothing of them shows outside the shape.</summary>
    public Sketch Place(Shape within, IReadOnlyList<(Picture Picture, Vector2 Corner)> pictures)
    {
        strokes.Add((canvas, density) =>
        {
            canvas.Save();
            canvas.ClipPath(within.Path, antialias: true);
            foreach (var (picture, corner) in pictures)
            {
                var stored = picture.SizeFor(density, MathF.Ceiling(density));
                var target = picture.DrawnArea;
                target.Offset(corner.X, corner.Y);
                canvas.DrawImage(stored.Page.Read(), stored.Source, target, new SKSamplingOptions(SKFilterMode.Linear));
            }
            canvas.Restore();
        });
        return this;
    }

    /// <param name="density">Pixels for one of the sketch, on a usual screen; a sharp one gets twice as many.</param>
    public SketchedPicture Finish(string name, float density = 1) => new(name, width, height, density, size => new(() => Draw(size)));

    SKImage Draw(float density)
    {
        using var surface = SKSurface.Create(new SKImageInfo((int)MathF.Ceiling(width * density), (int)MathF.Ceiling(height * density)))!;
        surface.Canvas.Scale(density);
        foreach (var stroke in strokes) stroke(surface.Canvas, density);
        return surface.Snapshot();
    }
}

/// <summary>What a <see cref="Sketch"/> became. Whoever had it made lets go of its pixels.</summary>
public sealed class SketchedPicture : IDisposable
{
    internal SketchedPicture(string name, float width, float height, float density, Func<float, PicturePage> draw)
    {
        StoredPicture In(float size) => new(draw(size), new(0, 0, width * size, height * size), size);
        Picture = new(name, width, height) { DrawnArea = new(0, 0, width, height), StoredSizes = [In(density), In(density * 2)] };
    }

    public Picture Picture { get; }

    public void Dispose()
    {
        foreach (var stored in Picture.StoredSizes) stored.Page.Release();
    }
}
