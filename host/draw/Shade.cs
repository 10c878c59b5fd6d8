using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>A dark sheet over the whole view, with lit holes. It keeps taps from what is behind it, but for the holes.</summary>
public sealed class Shade : Drawable, ITouched
{
    public SKColor Colour { get; set; } = new(0xB42A1030);

    /// <summary>In picture pixels around the object, y down.</summary>
    public List<(SKRect Area, float Round)> Holes { get; } = [];
    public bool TakesTaps { get; set; } = true;

    bool ITouched.Covers(Vector2 at) => TakesTaps && !Holes.Exists(hole => hole.Area.Contains(at.X, at.Y));

    protected internal override void Paint(Painter p) => p.CoverView(Colour, Holes);
}
