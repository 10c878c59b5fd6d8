namespace Wemble.Host;

/// <summary>The values of a bone's pose. Offsets are in pixels of the drawing, y down; angles in degrees, clockwise.</summary>
enum PuppetValue : byte
{
    OffsetX, OffsetY, Rotation,

    /// <summary>With a positive angle, a part that stands on its pivot leans to the right.</summary>
    Shear,
    ScaleX, ScaleY, Alpha,

    /// <summary>The number of the picture that the bone's part shows: see <see cref="PuppetFigure.LookCount"/>.</summary>
    Look,

    /// <summary>A colour that covers the part's picture. The alpha says how strongly.</summary>
    Red, Green, Blue, OverlayAlpha,
}
