using SkiaSharp;

namespace Wemble.Host;

/// <summary>Pictures that show only where they have been uncovered, with soft edges: green that spreads over dry ground.</summary>
public sealed class Uncovered(IReadOnlyList<Picture> pictures) : Seen
{
    /// <summary>In picture pixels around the object, y down. They may grow.</summary>
    public List<SKRect> Ovals { get; } = [];

    protected internal override void Paint(Painter p)
    {
        if (Ovals.Count > 0) p.Within(Ovals, pictures);
    }
}
