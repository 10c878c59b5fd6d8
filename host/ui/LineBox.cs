using System.Numerics;

namespace Wemble.Host;

/// <summary>
/// The common code of rows and columns. Here, "length" is measured along the line of parts and "breadth" across it.
/// </summary>
public abstract class LineBox : Box
{
    /// <summary>The space between neighbours. If it is negative, they overlap.</summary>
    public float Gap { get; set; }

    /// <summary>Swaps X and Y in a column; does nothing in a row. Calling it twice gives the original vector.</summary>
    protected abstract Vector2 SwapAxesIfColumn(Vector2 size);

    /// <summary>
    /// Whether the line will be exactly as long as the space. Then the growing parts are measured with the share that they will get.
    /// </summary>
    protected abstract bool IsLengthExact(AvailableSpace space);
    protected abstract float OffsetAcross(PartLayout layout, float breadth, float availableBreadth);

    /// <param name="isLengthExact">Whether the part will get exactly this length.</param>
    protected abstract AvailableSpace SpaceFor(PartLayout layout, float length, AvailableSpace space, bool isLengthExact);

    /// <summary>Measures all parts. <see cref="SwapAxesIfColumn"/> turns sizes into vectors whose X is the length, and back.</summary>
    public override Vector2 Measure(AvailableSpace space)
    {
        float availableLength = SwapAxesIfColumn(new(space.Width, space.Height)).X;
        // The length starts at -Gap, because there is no gap before the first part. Growing parts aren't included in it.
        float length = -Gap, breadth = 0, shares = 0, lengthOfOneShare = 0;
        bool measuresSharesLater = IsLengthExact(space);
        var layouts = CollectParts();
        foreach (var layout in layouts)
        {
            if (!layout.IsInFlow) continue;
            shares += layout.Grow;
            length += Gap;
            if (measuresSharesLater && layout.Grow > 0) continue;
            float freeLength = Math.Max(0, availableLength - length);
            var partSpace = SpaceFor(layout, freeLength, space, isLengthExact: false);
            var desired = SwapAxesIfColumn(layout.Measure(partSpace));
            if (layout.Grow > 0) lengthOfOneShare = Math.Max(lengthOfOneShare, desired.X / layout.Grow);
            else length += desired.X;
            breadth = Math.Max(breadth, desired.Y);
        }
        length = Math.Max(0, length);
        if (!measuresSharesLater || shares == 0) return SwapAxesIfColumn(new(length + lengthOfOneShare * shares, breadth));

        // Now the free space is known, so each growing part is measured with its share of it.
        foreach (var layout in layouts)
        {
            if (!layout.IsInFlow || layout.Grow <= 0) continue;
            float share = ShareOf(layout, availableLength - length, shares);
            var partSpace = SpaceFor(layout, share, space, isLengthExact: true);
            var desired = SwapAxesIfColumn(layout.Measure(partSpace));
            breadth = Math.Max(breadth, desired.Y);
        }
        return SwapAxesIfColumn(new(availableLength, breadth));
    }

    protected override void ArrangeParts(Vector2 size)
    {
        var boxSize = SwapAxesIfColumn(size);  // its X is the length of the line

        // The growing parts divide the length that the gaps and the other parts leave free.
        float free = boxSize.X + Gap;  // the loop takes a gap for each part, but there is none after the last one
        float shares = 0;
        foreach (var layout in PartsToArrange)
        {
            if (!layout.IsInFlow) continue;
            float fixedLength = layout.Grow > 0 ? 0 : SwapAxesIfColumn(layout.DesiredSize).X;
            free -= Gap + fixedLength;
            shares += layout.Grow;
        }

        // Without growing parts, the line is centred.
        float position = shares > 0 ? 0 : free / 2;
        foreach (var layout in PartsToArrange)
        {
            if (!layout.IsInFlow) continue;
            var partSize = SwapAxesIfColumn(layout.DesiredSize);
            if (layout.Grow > 0) partSize.X = ShareOf(layout, free, shares);
            if (layout.Fills) partSize.Y = boxSize.Y;
            float offsetAcross = OffsetAcross(layout, partSize.Y, boxSize.Y);
            var place = SwapAxesIfColumn(new(position, offsetAcross));
            Place(layout, place.X, place.Y, SwapAxesIfColumn(partSize), size);
            position += partSize.X + Gap;
        }
    }

    /// <summary>
    /// The length of a growing part. It doesn't depend on what the part holds, so that parts with equal shares are equally long.
    /// </summary>
    static float ShareOf(PartLayout layout, float free, float shares) => Math.Max(0, free * layout.Grow / shares);
}
