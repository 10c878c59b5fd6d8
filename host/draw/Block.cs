using SkiaSharp;

namespace Wemble.Host;

/// <summary>Everything below its object is one group in the order of drawing, fades together and can be cut to a window.</summary>
public class Block : Component
{
    public int Layer { get; set; }
    public int Order { get; set; }

    /// <summary>Multiplied with the alpha of everything below.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>Fades as one picture, so that parts don't shine through each other. Costs a layer of the screen: only while it fades.</summary>
    public bool FadesAsOne { get; set; }

    /// <summary>Nothing below shows outside, in picture pixels around the object, y down.</summary>
    public SKRect? ClipArea { get; set; }

    /// <summary>How many picture pixels fill one unit, for everything below. Without a block: 128, a cell of the board.</summary>
    public float? PixelsPerUnit { get; set; }

    /// <summary>A finger that comes down on something below does not drag the view behind it: screens over a map.</summary>
    public bool KeepsDrags { get; set; }

    /// <summary>Things below are sorted by their depth too. A flat group, such as a screen, goes by layer, order and tree alone.</summary>
    public bool HasDepth { get; set; }
}
