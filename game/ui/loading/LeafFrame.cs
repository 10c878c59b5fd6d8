using System.Numerics;
using static Wemble.Host.Parts;

namespace Wemble.Ui;

/// <summary>A branch and flowers at the edges of a screen. They slide in from outside, and out again when the screen closes.</summary>
/// <param name="startsOutside">If true, they stay outside until <see cref="SlideIn"/> is called.</param>
/// <param name="flowerSize">The size of the flowers. Less than 1 leaves more room for figures beside them.</param>
public sealed class LeafFrame(bool startsOutside = false, float flowerSize = 1) : View
{
    const double SlideSeconds = .55;
    const float OutsideDistance = 700;

    /// <summary>Each part with its offset while it is outside the screen.</summary>
    readonly List<(Component Part, Vector2 OutsideOffset)> sides = [];
    bool isInside;

    protected override Component Build()
    {
        // x counts from where reading begins. The pictures belong to fixed sides, so "left" is 1 in right-to-left languages.
        int left = Run.Get<Reading>().RightToLeft ? 1 : 0;
        float offsetToLeft = left == 0 ? -OutsideDistance : OutsideDistance;
        sides.Clear();
        var frame = Layers(
            AddSide(Flowers("loading-flowers-left").At(left, 1), new(offsetToLeft, 0)),
            AddSide(Flowers("loading-flowers-right").At(1 - left, 1), new(-offsetToLeft, 0)),
            AddSide(Icon("loading-branch").At(left, 0), new(0, -OutsideDistance))).Fill();
        if (!startsOutside && !isInside) SlideIn();
        return frame;
    }

    Component Flowers(string pictureName)
    {
        var picture = Run.Get<Pictures>().Of(pictureName);
        return Icon(picture).Size(picture.Width * flowerSize, picture.Height * flowerSize);
    }

    Component AddSide(Component part, Vector2 outsideOffset)
    {
        sides.Add((part, outsideOffset));
        if (!isInside) part.Layout().Offset = outsideOffset;
        return part;
    }

    public void SlideIn()
    {
        isInside = true;
        foreach (var (part, _) in sides) part.Slide(Vector2.Zero, SlideSeconds).With(Ease.OutCubic);
    }

    public void SlideOut()
    {
        isInside = false;
        foreach (var (part, outsideOffset) in sides) part.Slide(outsideOffset, SlideSeconds).With(Ease.InQuad);
    }
}
