using SkiaSharp;

namespace Wemble.Host;

/// <summary>
/// Draws everything on and below its object together: in the drawing order, nothing else comes between. The whole can be faded, and clipped
/// to an area.
/// </summary>
public class Block : Component
{
    public int Layer { get; set; }
    public int Order { get; set; }

    /// <summary>The alpha of everything below is multiplied with this.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>
    /// Whether everything below fades like a single picture, so that parts don't shine through each other. This needs an additional layer
    /// in memory, but only while <see cref="Alpha"/> is below 1.
    /// </summary>
    public bool FadesAsOne { get; set; }

    /// <summary>If set, nothing below is visible outside this area. In pixels around the object, y down.</summary>
    public SKRect? ClipArea { get; set; }

    /// <summary>
    /// How many pixels of a picture make one unit of length below. If null, as many as outside the block. Without blocks, it is 128.
    /// </summary>
    public float? PixelsPerUnit { get; set; }

    /// <summary>Whether a finger that touches something below can't drag the map behind it. True for each <see cref="Canvas"/>.</summary>
    public bool CoversMap { get; set; }

    /// <summary>Whether things below are also sorted by distance from the camera. A flat <see cref="Canvas"/> doesn't need it.</summary>
    public bool HasDepth { get; set; }
}
