using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>A panel, button or ribbon behind what its part holds, as large as the part. Pictures that don't stretch are scaled.</summary>
public sealed class Pane : Drawable
{
    Seat? seat;

    public required Picture Picture { get; set; }

    /// <summary>How much larger than the part it is: some glow.</summary>
    public float Reach { get; set; } = 1;

    protected internal override void Paint(Painter p)
    {
        var size = (seat ??= Object.Find<Seat>()!).Size * Reach;
        if (size.X <= 0 || size.Y <= 0) return;
        if (Picture.Stretch != null) p.Stretched(Picture, SKRect.Create(-size.X / 2, -size.Y / 2, size.X, size.Y), SKColors.White);
        else p.Picture(Picture, Matrix3x2.CreateScale(size / new Vector2(Picture.Width, Picture.Height)) * Matrix3x2.CreateTranslation(-size / 2), SKColors.White);
    }
}
