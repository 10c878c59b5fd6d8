using SkiaSharp;

namespace Wemble.Host;

/// <summary>
/// How a panel, button or ribbon is stretched: its ends keep their shape, only the middle grows. The numbers are the sizes of these ends,
/// in the picture's own pixels.
/// </summary>
/// <param name="TopHeight">With 0, the picture is first scaled to the wanted height, and then stretched only sideways.</param>
public sealed record PictureStretch(float LeftWidth, float TopHeight, float RightWidth, float BottomHeight)
{
    /// <summary>Where the panel itself begins. Above it there may be empty space or gloss.</summary>
    public float PanelTop { get; init; }

    /// <summary>Where the panel itself ends. Below it there may be empty space or a shadow.</summary>
    public float PanelBottom { get; init; }

    bool StretchesOnlySideways => TopHeight == 0;

    /// <summary>Returns how much the ends are scaled when the panel itself gets this height.</summary>
    internal float EndsScaleFor(float panelHeight) => StretchesOnlySideways ? panelHeight / (PanelBottom - PanelTop) : 1;

    /// <summary>Returns the area of the panel with its shadow, if the panel itself fills the given area.</summary>
    internal SKRect WholeArea(SKRect panelArea, Picture picture, float endsScale) => new(
        panelArea.Left + picture.DrawnArea.Left * endsScale,
        panelArea.Top + (picture.DrawnArea.Top - PanelTop) * endsScale,
        panelArea.Right - (picture.Width - picture.DrawnArea.Right) * endsScale,
        panelArea.Bottom + (picture.DrawnArea.Bottom - PanelBottom) * endsScale);

    /// <summary>
    /// Tells the renderer where the middle of the picture begins and ends. The renderer stretches the middle, but not the corners.
    /// The result counts in pixels of the page, which is a large image with many pictures.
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
            XDivs = [ToPageX(LeftWidth), ToPageX(picture.Width - RightWidth)],
            YDivs = StretchesOnlySideways ? [] : [ToPageY(TopHeight), ToPageY(picture.Height - BottomHeight)],
        };
    }
}
