using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>Shows a picture at an object's position.</summary>
public sealed class Sprite : Drawable
{
    public Sprite() { }
    public Sprite(Picture picture) => Picture = picture;

    public Picture? Picture { get; set; }

    /// <summary>
    /// The point of the picture that lies at the object's position: (0, 0) is the upper left corner, (1, 1) the lower right one. If null,
    /// the picture's own anchor is used.
    /// </summary>
    public Vector2? Pivot { get; set; }

    /// <summary>
    /// The size in pixels to which the picture is stretched. Null for its own size. Panels, buttons and ribbons keep the shape of their
    /// ends.
    /// </summary>
    public Vector2? Size { get; set; }

    /// <summary>
    /// The visible share of the width, for progress bars. It is the left part, or the right one if <see cref="FillsFromRight"/> is set.
    /// </summary>
    public float FilledShare { get; set; } = 1;
    public bool FillsFromRight { get; set; }

    /// <summary>Whether the picture brightens what lies behind it, instead of covering it.</summary>
    public bool Glows { get; set; }

    protected internal override void Paint(Painter p)
    {
        var picture = Picture;
        if (picture == null || FilledShare <= 0) return;
        if (Size is { } area && picture.Stretch != null)
        {
            // A stretched picture is always filled from the left. Its ends keep their shape, so it becomes shorter instead of being cut.
            var pivotShare = Pivot ?? new(.5f);  // the middle
            var corner = -pivotShare * area;
            p.DrawStretched(picture, SKRect.Create(corner.X, corner.Y, area.X * FilledShare, area.Y), SKColors.White);
            return;
        }

        var pictureSize = new Vector2(picture.Width, picture.Height);
        var scale = Size is { } size ? size / pictureSize : Vector2.One;
        var pivot = Pivot is { } share ? share * pictureSize : picture.Anchor;
        var transform = Matrix3x2.CreateTranslation(-pivot) * Matrix3x2.CreateScale(scale);
        if (FilledShare >= 1)
        {
            p.DrawPicture(picture, transform, SKColors.White, glows: Glows);
            return;
        }
        float width = picture.Width * FilledShare;
        float left = FillsFromRight ? picture.Width - width : 0;
        // DrawPart draws the part's corner at the origin, so the part is moved back to its place in the picture.
        p.DrawPart(picture, SKRect.Create(left, 0, width, picture.Height), Matrix3x2.CreateTranslation(left, 0) * transform);
    }
}
