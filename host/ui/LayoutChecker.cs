using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>Finds visible mistakes on the screen, such as texts that don't fit and buttons that are cut off by the window's edge.</summary>
public sealed class LayoutChecker(Run run)
{
    /// <summary>Texts that had to shrink below this share of their size look wrong beside others.</summary>
    const float MinShrinkScale = .5f;

    /// <summary>How many pixels wider than its box a text may be.</summary>
    const float WidthTolerance = 4;

    /// <summary>How much of a text's height is empty, above and below the letters, as a share of the font's size.</summary>
    const float EmptyHeightShare = .5f;

    /// <param name="part">Only what lies below this object is checked, for example a dialog without the scene behind it.</param>
    public IEnumerable<string> FaultsOf(SceneObject part) =>
        // The first list contains the labels, the second one the areas for taps. What lies in a draggable world may leave the window, so it
        // isn't checked.
        OnScreen(new DrawList(run)).Concat(OnScreen(new DrawList(run, forTouch: true)))
            .Where(item => !item.Entry.IsInDraggableWorld && IsBelow(item.Entry.Component!.Object, part))
            .Select(item => item.Entry.Component switch
            {
                Label { Text.Length: > 0 } label => FaultOf(label, item.Entry.Transform, item.Scrolls),
                TapArea area when !item.Scrolls => FaultOf(area, item.Entry.Transform),
                _ => null,
            })
            .OfType<string>().Distinct();

    /// <summary>Everything in the list, with transforms to pixels of the window, and whether it lies in a scrolling area.</summary>
    static IEnumerable<(DrawEntry Entry, bool Scrolls)> OnScreen(DrawList list) =>
        Flatten(list.Collect()).Select(item =>
            (item.Entry with { Transform = item.Entry.Transform * Matrix3x2.CreateTranslation(-list.ViewCorner) }, item.Scrolls));

    /// <summary>The entries of a group and of all groups inside it.</summary>
    static List<(DrawEntry Entry, bool Scrolls)> Flatten(DrawGroup group, bool scrolls = false)
    {
        var entries = new List<(DrawEntry, bool)>();
        foreach (var entry in group.Sorted)
        {
            if (entry.Group == null)
            {
                entries.Add((entry, scrolls));
                continue;
            }
            bool isClipped = entry.Group.Block!.ClipArea != null;  // a list, for example, which the player can scroll
            entries.AddRange(Flatten(entry.Group, scrolls || isClipped));
        }
        return entries;
    }

    static bool IsBelow(SceneObject? o, SceneObject top) => o != null && (o == top || IsBelow(o.Parent, top));

    string? FaultOf(Label label, Matrix3x2 transform, bool scrolls)
    {
        string text = $"'{label.Text.ReplaceLineEndings(" ")}'";
        if (!label.IsWrittenByOthers)  // names and messages of players may be too long for every label
        {
            if (label.ShrinkScale < MinShrinkScale) return $"{text} shrinks to {label.ShrinkScale:0.00} of its size";
            if (label.IsTruncated) return $"{text} is cut off";
        }

        var size = label.TextSize;
        float emptyHeightAroundLetters = label.Size * EmptyHeightShare;
        var background = BackgroundOf(label);
        if (background != null)
        {
            bool isTooWide = size.X > background.Size.X + WidthTolerance;
            bool isTooHigh = size.Y > background.Size.Y + emptyHeightAroundLetters;
            if (isTooWide || isTooHigh) return $"{text} leaves its box";
        }

        if (scrolls) return null;  // the player can scroll it into the window
        var middleFromPivot = label.BoxSize * (new Vector2(.5f) - label.Pivot);
        var sizeOfLetters = size with { Y = size.Y - emptyHeightAroundLetters };
        return CrossesWindowEdge(middleFromPivot, sizeOfLetters, transform) ? $"{text} leaves the window" : null;
    }

    /// <summary>
    /// Returns the nearest part around the label that has a background picture. Returns null if the label belongs to a pinned part without
    /// a background, because pinned parts may stick out of the part around them.
    /// </summary>
    static PartLayout? BackgroundOf(Label label)
    {
        for (var o = label.Object; o != null; o = o.Parent)
        {
            var layout = o.Find<PartLayout>();
            if (layout == null) return null;  // the interface ends here
            bool hasBackground = o.Find<Pane>() != null;
            if (hasBackground) return layout;
            if (layout.Pin != null) return null;
        }
        return null;
    }

    string? FaultOf(TapArea area, Matrix3x2 transform)
    {
        // Only areas that look like a button are checked. Invisible ones that catch every tap are larger than the window.
        if (area.Object.Find<Pane>() == null) return null;
        var content = area.Object.FindAllBelow<Drawable>().Skip(1).ToArray();  // the first drawable is the button's background
        bool showsOnlyEmptyText = content is [Label { Text: "" }];
        if (showsOnlyEmptyText) return "a button has no words";
        return CrossesWindowEdge(area.Middle, area.Size, transform) ? $"the button '{area.Object.Name}' leaves the window" : null;
    }

    /// <summary>
    /// Whether something is partly outside of the window. What is completely outside waits there until it moves in, which is no fault.
    /// </summary>
    bool CrossesWindowEdge(Vector2 middle, Vector2 size, Matrix3x2 transform)
    {
        var screen = run.Get<Screen>().Size;
        var window = SKRect.Inflate(SKRect.Create(screen.X, screen.Y), 1, 1);
        var area = SKRect.Create(middle.X - size.X / 2, middle.Y - size.Y / 2, size.X, size.Y);
        var bounds = CommandRenderer.ToSkia(transform).MapRect(area);
        return window.IntersectsWith(bounds) && !window.Contains(bounds);
    }
}
