using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>A handle to a drawn thing. Its size is known without pixels; these are the host's.</summary>
public sealed class Picture(string name, float width, float height)
{
    public string Name { get; } = name;

    /// <summary>In reference pixels (1920 x 1080).</summary>
    public float Width { get; } = width;
    public float Height { get; } = height;

    /// <summary>The point that lies on a target, from the upper left; the middle unless the drawing names one.</summary>
    public Vector2 Anchor { get; init; } = new(width / 2, height / 2);

    /// <summary>How it grows as a panel, button or ribbon; null for a picture that only scales as a whole.</summary>
    public PictureStretch? Stretch { get; init; }

    /// <summary>Where the stored pixels land inside the picture: empty edges are not stored.</summary>
    internal SKRect Place { get; init; }

    /// <summary>The page that holds it, and where, in pixels of the page.</summary>
    internal PicturePage? Page { get; init; }
    internal SKRect Source { get; init; }
}

/// <summary>One large image that holds many pictures. Loaded by group, counted and let go by the host.</summary>
sealed class PicturePage(Func<SKImage> load)
{
    SKImage? image;
    public SKImage Image => image ??= load();

    public void Release()
    {
        image?.Dispose();
        image = null;
    }
}
