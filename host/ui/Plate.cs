using SkiaSharp;

namespace Wemble.Host;

/// <summary>A plain area with round corners behind what its part holds.</summary>
public sealed class Plate : Drawable
{
    Seat? seat;

    public SKColor Colour { get; set; }
    public float Round { get; set; }

    protected internal override void Paint(Painter p)
    {
        var size = (seat ??= Object.Find<Seat>()!).Size;
        p.Area(SKRect.Create(-size.X / 2, -size.Y / 2, size.X, size.Y), Colour, Round);
    }
}
