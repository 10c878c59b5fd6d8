using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>
/// The background picture of a part, such as a panel, a button or a ribbon. It is as large as the part. Pictures without a
/// <see cref="Picture.Stretch"/> are scaled as a whole.
/// </summary>
public sealed class Pane : Drawable
{
    PartLayout? layout;

    public required Picture Picture { get; set; }

    /// <summary>The picture's size as a multiple of the part's size. A glow, for example, is larger than its part.</summary>
    public float PictureScale { get; set; } = 1;

    protected internal override void Paint(Painter p)
    {
        layout ??= Object.Find<PartLayout>()!;
        var size = layout.Size * PictureScale;
        if (size.X <= 0 || size.Y <= 0) return;
        if (Picture.Stretch != null)
        {
            p.DrawStretched(Picture, SKRect.Create(-size.X / 2, -size.Y / 2, size.X, size.Y), SKColors.White);
            return;
        }
        var scale = size / new Vector2(Picture.Width, Picture.Height);
        p.DrawPicture(Picture, Matrix3x2.CreateScale(scale) * Matrix3x2.CreateTranslation(-size / 2), SKColors.White);
    }
}
