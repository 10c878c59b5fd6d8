using System.Numerics;
using static Wemble.Host.Parts;

namespace Wemble.Ui;

/// <summary>A branch and flowers around a view: they slide in from their edges, and out again to give it free.</summary>
/// <param name="waits">They stay outside until <see cref="SlideIn"/>.</param>
/// <param name="size">Of the flowers, for a view with people at its edges.</param>
public sealed class LeafFrame(bool waits = false, float size = 1) : View
{
    const double SlideSeconds = .55;
    const float FarAway = 700;

    readonly List<(Component Part, Vector2 Away)> sides = [];
    bool isIn;

    protected override Component Build()
    {
        // The pictures' own sides, whatever the direction of reading.
        int left = Run.Get<Reading>().RightToLeft ? 1 : 0;
        sides.Clear();
        var frame = Layers(
            Side(Flowers("loading-flowers-left").At(left, 1), new(left == 0 ? -FarAway : FarAway, 0)),
            Side(Flowers("loading-flowers-right").At(1 - left, 1), new(left == 0 ? FarAway : -FarAway, 0)),
            Side(Icon("loading-branch").At(left, 0), new(0, -FarAway))).Fill();
        if (!waits && !isIn) SlideIn();
        return frame;
    }

    Component Flowers(string picture)
    {
        var drawn = Run.Get<Pictures>().Of(picture);
        return Icon(drawn).Size(drawn.Width * size, drawn.Height * size);
    }

    Component Side(Component part, Vector2 away)
    {
        sides.Add((part, away));
        if (!isIn) part.Seat().Offset = away;
        return part;
    }

    public void SlideIn()
    {
        isIn = true;
        foreach (var (part, _) in sides) part.Slide(Vector2.Zero, SlideSeconds).With(Ease.OutCubic);
    }

    public void SlideOut()
    {
        isIn = false;
        foreach (var (part, away) in sides) part.Slide(away, SlideSeconds).With(Ease.InQuad);
    }
}
