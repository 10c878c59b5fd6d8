/*
 * Gives LineBox its vertical form: a line's length is the height here, and the direction across it
 * is the width.
 */
using System.Numerics;

namespace Wemble.Host;

/// <summary>Places its parts one below the other.</summary>
public sealed class ColumnBox : LineBox
{
    protected override Vector2 SwapAxesIfColumn(Vector2 size) => new(size.Y, size.X);
    protected override bool IsLengthExact(AvailableSpace space) => false;  // only widths can be exact
    protected override float OffsetAcross(PartLayout layout, float width, float availableWidth) =>
        HorizontalOffset(layout, width, availableWidth);

    /// <summary>
    /// The width binds only a part that fills; others may be measured narrower than the column.
    /// </summary>
    protected override AvailableSpace SpaceFor(PartLayout layout, float length, AvailableSpace space, bool isLengthExact) =>
        new(space.Width, length, IsWidthExact: space.IsWidthExact && layout.Fills);
}
