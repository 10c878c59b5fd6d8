/*
 * Gives LineBox its horizontal case: length along the line is width, and across it is height.
 */
using System.Numerics;

namespace Wemble.Host;

/// <summary>Places its parts side by side, beginning where reading begins.</summary>
public sealed class RowBox : LineBox
{
    /// <summary>
    /// X already runs along the row, so nothing is swapped.
    /// </summary>
    protected override Vector2 SwapAxesIfColumn(Vector2 size) => size;
    protected override bool IsLengthExact(AvailableSpace space) => space.IsWidthExact;
    protected override float OffsetAcross(PartLayout layout, float height, float availableHeight) =>
        VerticalOffset(layout, height, availableHeight);

    /// <summary>
    /// Only the width is replaced; the part may use the whole height offered.
    /// </summary>
    protected override AvailableSpace SpaceFor(PartLayout layout, float length, AvailableSpace space, bool isLengthExact) =>
        new(length, space.Height, IsWidthExact: isLengthExact);
}
