using SkiaSharp;

namespace Wemble.Host;

/// <summary>
/// Base class of everything visible. Things are drawn in the order of their layer, their order within it, their distance from the camera
/// and their place in the tree.
/// </summary>
public abstract class Drawable : Component
{
    public int Layer { get; set; }
    public int Order { get; set; }
    public float Alpha { get; set; } = 1;

    /// <summary>All colours are multiplied with this one.</summary>
    public SKColor Tint { get; set; } = SKColors.White;

    /// <summary>Draws with the painter, in pixels around the object's position, y down.</summary>
    protected internal abstract void Paint(Painter p);
}
