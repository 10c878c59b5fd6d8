using SkiaSharp;

namespace Wemble.Host;

/// <summary>Pictures that show only where they have been uncovered, with soft edges: green that spreads over dry ground.</summary>
public sealed class Uncovered(IReadOnlyList<Picture> pictures) : Seen
{
    /// <summary>In picture pixels around the object, y down. They may grow.</summary>
    public List<SKRect> Ovals { get; } = [];

    protected internal override int? Look
    {
        get
        {
            var look = new HashCode();
            foreach (var oval in Ovals) look.Add(oval);
            look.Add(Tint);
            look.Add(Alpha);
            return look.ToHashCode();
        }
    }

    protected internal override void Paint(Painter p)
    {
        if (Ovals.Count > 0) p.Within(Ovals, pictures);
    }
}
