using SkiaSharp;

namespace Wemble.Host;

/// <summary>Something drawn: sorted by layer, order, depth along the camera, place in the tree.</summary>
public abstract class Drawable : Component
{
    public int Layer { get; set; }
    public int Order { get; set; }
    public float Alpha { get; set; } = 1;

    /// <summary>Multiplied with the colours drawn.</summary>
    public SKColor Tint { get; set; } = SKColors.White;

    /// <summary>Draws in picture pixels, y down, around the object's place. Only through the painter.</summary>
    protected internal abstract void Paint(Painter p);
}
