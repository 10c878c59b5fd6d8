using SkiaSharp;

namespace Wemble.Host;

/// <summary>
/// How a panel, button or ribbon grows: its ends keep their shape, the middle stretches. In the picture's own pixels.
/// </summary>
/// <param name="Top">0 when it stretches sideways only: then it is scaled to its height first.</param>
public sealed record PictureStretch(float Left, float Top, float Right, float Bottom)
{
    /// <summary>The rows between which the thing itself lies; around them is air, gloss or shadow.</summary>
    public float UsedTop { get; init; }
    public float UsedBottom { get; init; }

    bool SidewaysOnly => Top == 0;

    internal float ScaleFor(float height) => SidewaysOnly ? height / (UsedBottom - UsedTop) : 1;

    /// <summary>Where the stored pixels land when the thing itself fills the area: its shadow lies outside.</summary>
    internal SKRect Around(SKRect area, Picture picture, float scale) => new(
        area.Left + picture.DrawnArea.Left * scale,
        area.Top + (picture.DrawnArea.Top - UsedTop) * scale,
        area.Right - (picture.Width - picture.DrawnArea.Right) * scale,
        area.Bottom + (picture.DrawnArea.Bottom - UsedBottom) * scale);

    /// <summary>The fixed ends as the renderer wants them: lines across the page.</summary>
    internal SKLattice Lattice(Picture picture, StoredPicture stored)
    {
        int Line(float edge, float at, float start) => (int)MathF.Round(edge + (at - start) * stored.Density);
        var source = stored.Source;
        return new()
        {
            Bounds = SKRectI.Round(source),
            XDivs = [Line(source.Left, Left, picture.DrawnArea.Left), Line(source.Left, picture.Width - Right, picture.DrawnArea.Left)],
            YDivs = SidewaysOnly ? [] : [Line(source.Top, Top, picture.DrawnArea.Top), Line(source.Top, picture.Height - Bottom, picture.DrawnArea.Top)],
        };
    }
}
