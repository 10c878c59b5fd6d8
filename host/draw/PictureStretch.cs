using SkiaSharp;

namespace Wemble.Host;

/// <summary>
/// How a panel, button or ribbon is stretched: its four edges keep their shape, only the middle grows. The numbers are the widths of these
/// edges, in the picture's own pixels.
/// </summary>
/// <param name="Top">With 0, the picture is first scaled to the wanted height, and then stretched only sideways.</param>
public sealed record PictureStretch(float Left, float Top, float Right, float Bottom)
{
    /// <summary>Where the panel itself begins. Above it there may be empty space or gloss.</summary>
    public float UsedTop { get; init; }

    /// <summary>Where the panel itself ends. Below it there may be empty space or a shadow.</summary>
    public float UsedBottom { get; init; }

    bool SidewaysOnly => Top == 0;

    internal float ScaleFor(float height) => SidewaysOnly ? height / (UsedBottom - UsedTop) : 1;

    /// <summary>
    /// Returns the area of the stored pixels if the panel itself fills the given area. It is larger, because it includes the shadow.
    /// </summary>
    internal SKRect Around(SKRect area, Picture picture, float scale) => new(
        area.Left + picture.DrawnArea.Left * scale,
        area.Top + (picture.DrawnArea.Top - UsedTop) * scale,
        area.Right - (picture.Width - picture.DrawnArea.Right) * scale,
        area.Bottom + (picture.DrawnArea.Bottom - UsedBottom) * scale);

    /// <summary>
    /// Divides the picture into its edges, which keep their width, and the middle, which is stretched. Left, Top, Right and Bottom are the
    /// widths of the edges. The result counts in pixels of the page, which is a large image with many pictures.
    /// </summary>
    internal SKLattice Lattice(Picture picture, StoredPicture stored)
    {
        var source = stored.Source;
        var drawnArea = picture.DrawnArea;
        // The page contains only the drawn area of the picture, without the empty space around it.
        int ToPageX(float x) => (int)MathF.Round(source.Left + (x - drawnArea.Left) * stored.Density);
        int ToPageY(float y) => (int)MathF.Round(source.Top + (y - drawnArea.Top) * stored.Density);
        return new()
        {
            Bounds = SKRectI.Round(source),
            XDivs = [ToPageX(Left), ToPageX(picture.Width - Right)],
            YDivs = SidewaysOnly ? [] : [ToPageY(Top), ToPageY(picture.Height - Bottom)],
        };
    }
}
