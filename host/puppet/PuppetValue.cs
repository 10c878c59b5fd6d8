namespace Wemble.Host;

/// <summary>What a bone's pose is made of. Lengths in pixels of the drawing, y down; turns in degrees, clockwise.</summary>
enum PuppetValue : byte
{
    OffsetX, OffsetY, Rotation, Shear, ScaleX, ScaleY, Alpha,

    /// <summary>The number of a look: another picture for the same part.</summary>
    Look,

    /// <summary>The colour that covers it, and how strongly.</summary>
    Red, Green, Blue, OverlayAlpha,
}
