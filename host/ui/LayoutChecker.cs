using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>Looks over what is on the screen for what a player would call broken: words that don't fit, buttons that the window cuts.</summary>
public sealed class LayoutChecker(Run run)
{
    /// <summary>Below this share of their size, words no longer look like their neighbours.</summary>
    const float LeastShare = .5f;

    // In the label's own pixels: lines are set higher than their letters are.
    const float SlackAcross = 4, SlackOfSize = .5f;

    /// <param name="part">What lies outside it is not looked at: a dialog's scene, say.</param>
    public IEnumerable<string> FaultsOf(SceneObject part) =>
        Placed(new DrawList(run)).Concat(Placed(new DrawList(run, forTouch: true)))
            .Where(each => !each.Entry.IsInDraggedWorld && IsBelow(each.Entry.Component!.Object, part))
            .Select(each => each.Entry.Component switch
            {
                Label { Text.Length: > 0 } label => FaultOf(label, each.Entry.Transform, each.Scrolls),
                TapArea area when !each.Scrolls => FaultOf(area, each.Entry.Transform),
                _ => null,
            })
            .OfType<string>().Distinct();

    /// <summary>In pixels of the window.</summary>
    static IEnumerable<(DrawEntry Entry, bool Scrolls)> Placed(DrawList list) =>
        Placed(list.Collect()).Select(each => (each.Entry with { Transform = each.Entry.Transform * Matrix3x2.CreateTranslation(-list.ViewCorner) }, each.Scrolls));

    static List<(DrawEntry Entry, bool Scrolls)> Placed(DrawGroup group, bool scrolls = false) =>
        [.. group.Sorted.ToArray().SelectMany(entry => entry.Group is { } inner ? Placed(inner, scrolls || inner.Block!.ClipArea != null) : [(entry, scrolls)])];

    static bool IsBelow(SceneObject? o, SceneObject top) => o != null && (o == top || IsBelow(o.Parent, top));

    string? FaultOf(Label label, Matrix3x2 place, bool scrolls)
    {
        string words = $"'{label.Text.ReplaceLineEndings(" ")}'";
        if (!label.IsWrittenByOthers && label.ShrinkScale < LeastShare) return $"{words} shrinks to {label.ShrinkScale:0.00} of its size";
        if (!label.IsWrittenByOthers && label.IsTruncated) return $"{words} is cut off";
        if (BoxOf(label) is { } box && (label.TextSize.X > box.Size.X + SlackAcross || label.TextSize.Y > box.Size.Y + label.Size * SlackOfSize))
            return $"{words} leaves its box";
        var middle = label.BoxSize * (new Vector2(.5f) - label.Pivot);
        return !scrolls && CrossesTheEdge(middle, label.TextSize with { Y = label.TextSize.Y - label.Size * SlackOfSize }, place) ? $"{words} leaves the window" : null;
    }

    /// <summary>The nearest plate that it lies on. One that is pinned to its corner may stick out.</summary>
    static Seat? BoxOf(Label label)
    {
        for (var o = label.Object; o?.Find<Seat>() is { } seat; o = o.Parent)
            if (o.Find<Pane>() != null) return seat;
            else if (seat.Pin != null) return null;
        return null;
    }

    /// <summary>Only what is seen as a button: sheets that take every tap are larger than any window.</summary>
    string? FaultOf(TapArea area, Matrix3x2 place) =>
        area.Object.Find<Pane>() == null ? null
        : area.Object.FindAllBelow<Drawable>().Skip(1).ToArray() is [Label { Text: "" }] ? "a button has no words"
        : CrossesTheEdge(area.Middle, area.Size, place) ? $"the button '{area.Object.Name}' leaves the window" : null;

    /// <summary>What is wholly outside waits there for its turn.</summary>
    bool CrossesTheEdge(Vector2 middle, Vector2 size, Matrix3x2 place)
    {
        var screen = run.Get<Screen>().Size;
        var window = SKRect.Inflate(SKRect.Create(screen.X, screen.Y), 1, 1);
        var bounds = CommandRenderer.ToSkia(place).MapRect(SKRect.Create(middle.X - size.X / 2, middle.Y - size.Y / 2, size.X, size.Y));
        return window.IntersectsWith(bounds) && !window.Contains(bounds);
    }
}
