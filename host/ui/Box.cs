using System.Numerics;

namespace Wemble.Host;

/// <summary>Base class of all parts that contain other parts and arrange them. Each part has a <see cref="PartLayout"/>.</summary>
public abstract class Box : Component, IMeasured
{
    readonly List<PartLayout> layouts = [];
    PartLayout? ownLayout;

    PartLayout OwnLayout => ownLayout ??= Object.Find<PartLayout>()!;

    /// <summary>Collects the layouts of all visible parts. Hidden parts are left out, so that they leave no gap.</summary>
    protected List<PartLayout> CollectParts()
    {
        layouts.Clear();
        for (int i = 0; i < Object.Children.Count; i++)
        {
            var child = Object.Children[i];
            if (!child.Active) continue;
            var layout = child.Find<PartLayout>();
            if (layout != null) layouts.Add(layout);
        }
        return layouts;
    }

    /// <summary>The layouts that <see cref="CollectParts"/> found when the box was measured.</summary>
    protected List<PartLayout> PartsToArrange => layouts;

    public abstract Vector2 Measure(AvailableSpace space);

    public void Arrange(Vector2 size)
    {
        ArrangeParts(size);
        foreach (var layout in layouts)
        {
            if (layout.Pin is { } pin) PlacePinned(layout, pin);
        }
    }

    /// <summary>Places all parts that aren't pinned.</summary>
    protected abstract void ArrangeParts(Vector2 size);

    /// <summary>Pinned parts are placed relative to the edges of the whole box. The box's padding doesn't count for them.</summary>
    void PlacePinned(PartLayout layout, Pin pin)
    {
        var boxSize = OwnLayout.Size;
        var size = layout.Measure(new AvailableSpace(boxSize.X, boxSize.Y));
        if (layout.Fills) size = boxSize;
        float x = pin.X * (boxSize.X - size.X) + pin.Dx;
        float y = pin.Y * (boxSize.Y - size.Y) + pin.Dy;
        PlaceInArea(layout, x, y, size, areaSize: boxSize, areaOffset: Vector2.Zero);
    }

    /// <summary>Gives a part its size and place in this box.</summary>
    /// <param name="x">The distance of the part from the side where reading begins, without the box's padding.</param>
    /// <param name="y">The distance of the part from the top, without the box's padding.</param>
    /// <param name="sizeInside">The size of this box without its padding.</param>
    protected void Place(PartLayout layout, float x, float y, Vector2 size, Vector2 sizeInside)
    {
        // If the padding is wider on one side, the middle of the area inside the padding is moved by half of the difference.
        var padding = OwnLayout.Pad;
        var areaOffset = new Vector2(padding.Start - padding.End, padding.Top - padding.Bottom) / 2;
        PlaceInArea(layout, x, y, size, areaSize: sizeInside, areaOffset);
    }

    /// <summary>Gives a part its size, and places it in an area of this box.</summary>
    /// <param name="x">The distance of the part from the area's side where reading begins.</param>
    /// <param name="y">The distance of the part from the top of the area.</param>
    /// <param name="areaOffset">How far the middle of the area is from the middle of the box, counted in the reading direction.</param>
    void PlaceInArea(PartLayout layout, float x, float y, Vector2 size, Vector2 areaSize, Vector2 areaOffset)
    {
        // Both middles are measured from the area's corner.
        var partMiddle = new Vector2(x, y) + size / 2;
        var areaMiddle = areaSize / 2;

        var fromBoxMiddle = areaOffset + partMiddle - areaMiddle;
        bool rightToLeft = Run.Get<Reading>().PlacesFromRight;
        if (rightToLeft) fromBoxMiddle.X = -fromBoxMiddle.X;
        layout.Place(fromBoxMiddle, size, rightToLeft);
    }

    /// <summary>How far a part is moved from the side where reading begins, so that it lies at its <see cref="PartLayout.Side"/>.</summary>
    /// <param name="width">The width of the part.</param>
    protected float HorizontalOffset(PartLayout layout, float width, float availableWidth)
    {
        bool rightToLeft = Run.Get<Reading>().PlacesFromRight;
        return layout.Side switch
        {
            Side.Start => 0,
            Side.Middle => (availableWidth - width) / 2,
            Side.End => availableWidth - width,
            Side.Left => rightToLeft ? availableWidth - width : 0,
            _ => rightToLeft ? 0 : availableWidth - width,
        };
    }

    /// <summary>How far a part is moved down from the top, so that it lies at its <see cref="PartLayout.VerticalShare"/>.</summary>
    /// <param name="height">The height of the part.</param>
    protected static float VerticalOffset(PartLayout layout, float height, float availableHeight) =>
        (availableHeight - height) * layout.VerticalShare;

    /// <summary>Replaces all parts in this box.</summary>
    public void Refill(Func<IEnumerable<Component?>> parts)
    {
        for (int i = Object.Children.Count - 1; i >= 0; i--) Object.Children[i].Destroy();
        Add(parts);
    }

    /// <summary>Adds parts after those that are in this box.</summary>
    public void Add(Func<IEnumerable<Component?>> parts)
    {
        using var here = Run.Enter();  // some of the calls below use Run.Current

        // The new parts are built in a temporary box, so that none becomes active before all are complete. Then they move into this box.
        var temporaryObject = Run.Get<Workbench>().BuildUnder(Object, () => Parts.Layers([.. parts()]));
        var temporaryBox = temporaryObject.Children[0];
        var newParts = temporaryBox.Children;
        while (newParts.Count > 0) newParts[0].PutUnder(Object, keepPlace: false);
        temporaryObject.Destroy();
    }

    /// <summary>Adds one part after those that are in this box, and returns it.</summary>
    public T AddPart<T>(Func<T> make) where T : Component
    {
        T part = null!;
        // Add prepares everything that 'make' needs, and calls this function at once.
        Add(() =>
        {
            part = make();
            return [part];
        });
        return part;
    }
}
