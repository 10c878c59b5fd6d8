using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>Darkens the whole view except for some holes, to direct the player's eyes. Taps outside the holes are ignored.</summary>
public sealed class Shade : Drawable, ITouched
{
    public SKColor Colour { get; set; } = new(0xB42A1030);

    /// <summary>The bright areas, in pixels around the object, y down. Round is the radius of their corners.</summary>
    public List<(SKRect Area, float Round)> Holes { get; } = [];

    /// <summary>Whether it keeps taps from what lies behind it.</summary>
    public bool TakesTaps { get; set; } = true;

    bool ITouched.Covers(Vector2 at) => TakesTaps && !Holes.Exists(hole => hole.Area.Contains(at.X, at.Y));

    protected internal override void Paint(Painter p) => p.CoverView(Colour, Holes);
}
