using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>Darkens the whole view except for some holes, to direct the player's eyes. Taps outside the holes are ignored.</summary>
public sealed class Shade : Drawable, ITouched
{
    public SKColor Colour { get; set; } = new(0xB42A1030);

    /// <summary>The bright areas, in pixels around the object, y down.</summary>
    public List<(SKRect Area, float CornerRadius)> Holes { get; } = [];

    /// <summary>Whether it keeps taps from what lies behind it.</summary>
    public bool TakesTaps { get; set; } = true;

    bool ITouched.Covers(Vector2 point) => TakesTaps && !Holes.Exists(hole => hole.Area.Contains(point.X, point.Y));

    protected internal override void Paint(Painter p) => p.CoverView(Colour, Holes);
}
