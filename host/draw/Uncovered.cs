using SkiaSharp;

namespace Wemble.Host;

/// <summary>Pictures that show only where they have been uncovered, with soft edges: green that spreads over dry ground.</summary>
public sealed class Uncovered(IReadOnlyList<Picture> pictures) : Seen
{
    readonly List<SKRect> ovals = [];

    /// <summary>In picture pixels around the object, y down. They may grow.</summary>
    public IReadOnlyList<SKRect> Ovals => ovals;

    internal override int? Look
    {
        get
        {
            var look = new HashCode();
            foreach (var oval in ovals) look.Add(oval);
            look.Add(Tint);
            look.Add(Alpha);
            return look.ToHashCode();
        }
    }

    /// <returns>Its number, for <see cref="Change"/>.</returns>
    public int Uncover(SKRect oval)
    {
        ovals.Add(oval);
        return ovals.Count - 1;
    }

    public void Change(int number, SKRect oval) => ovals[number] = oval;

    protected internal override void Paint(Painter p)
    {
        if (ovals.Count > 0) p.Within(ovals, pictures);
    }
}
