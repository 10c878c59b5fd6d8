using System.Numerics;

namespace Wemble.Host;

/// <summary>A picture at an object's place.</summary>
public sealed class Sprite : Drawable
{
    public Sprite() { }
    public Sprite(Picture picture) => Picture = picture;

    public Picture? Picture { get; set; }

    /// <summary>The point of the picture on the object's place, in shares from the upper left; null: the picture's own anchor.</summary>
    public Vector2? Pivot { get; set; }

    /// <summary>Stretched to this many pixels; null: as drawn. Panels, buttons and ribbons keep their ends.</summary>
    public Vector2? Size { get; set; }

    /// <summary>Only this share of the width shows, from the left or, if <see cref="FillsFromRight"/>, from the right.</summary>
    public float Filled { get; set; } = 1;
    public bool FillsFromRight { get; set; }

    /// <summary>Adds its light instead of covering.</summary>
    public bool Glows { get; set; }

    protected internal override void Paint(Painter p)
    {
        if (Picture is not { } picture || Filled <= 0) return;
        if (Size is { } area && picture.Stretch != null)
        {
            var corner = -(Pivot ?? new(.5f)) * area;
            p.Stretched(picture, SkiaSharp.SKRect.Create(corner.X, corner.Y, area.X * Filled, area.Y), SkiaSharp.SKColors.White);
            return;
        }
        var stretch = Size is { } size ? size / new Vector2(picture.Width, picture.Height) : Vector2.One;
        var pivot = Pivot * new Vector2(picture.Width, picture.Height) ?? picture.Anchor;
        var at = Matrix3x2.CreateTranslation(-pivot) * Matrix3x2.CreateScale(stretch);
        if (Filled >= 1)
        {
            p.Picture(picture, at, SkiaSharp.SKColors.White, glows: Glows);
            return;
        }
        float width = picture.Width * Filled, left = FillsFromRight ? picture.Width - width : 0;
        p.PartOf(picture, SkiaSharp.SKRect.Create(left, 0, width, picture.Height), Matrix3x2.CreateTranslation(left, 0) * at);
    }
}
