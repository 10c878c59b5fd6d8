using Wemble.Level;

namespace Wemble.Board;

/// <summary>
/// One kind of item, as described by a line of content/data/Pieces.json. The tool that builds the content reads the same lines, so some
/// of these values are only used there.
/// </summary>
public sealed record Piece
{
    /// <summary>The name of the item in levels.txt.</summary>
    public required string Name { get; init; }

    /// <summary>
    /// The item's number in the cells of stored levels. Null if levels can't place the item, because it only comes out of another one.
    /// SAVE: don't change it.
    /// </summary>
    public ContentType? Content { get; init; }

    /// <summary>The item's number as a target, also in levels that a server sends. SAVE: don't change it.</summary>
    public ItemType Item { get; init; }

    /// <summary>
    /// The type in the <see cref="TileAttribute"/> of the item's class. Null for bubbles, eggs and ladybugs, which have no such class.
    /// </summary>
    public RuntimeTileType? Tile { get; init; }

    /// <summary>
    /// The item's number in spawn lists. An item with colours has six numbers, one for each colour, and this is the first of them. SAVE:
    /// don't change it.
    /// </summary>
    public SpawnType? Falls { get; init; }

    /// <summary>The picture that shows the item as a target. Null if it can't be a target.</summary>
    public string? Picture { get; init; }

    /// <summary>The picture for a target of one colour. It contains a star in place of the colour's name.</summary>
    public string? Coloured { get; init; }

    /// <summary>The smallest and the largest layer count that a level may give the item. Null if levels don't say any.</summary>
    public int[]? Layers { get; init; }

    /// <summary>How many columns and rows the item covers.</summary>
    public int[]? Size { get; init; }

    /// <summary>The item's number as a cover over the tile of a cell. SAVE: don't change it.</summary>
    public int Cover { get; init; }
    public bool HasColour { get; init; }
    public bool IsSpecial { get; init; }

    /// <summary>
    /// Whether the item's layer count is the number of hits that it needs. Otherwise it is the stage that the item starts with.
    /// </summary>
    public bool CountsHits { get; init; }

    /// <summary>Whether only specials can hit the item, and clearing tiles beside it does nothing.</summary>
    public bool WantsSpecials { get; init; }
    public bool LeavesByExits { get; init; }

    /// <summary>Whether the item stays on the board until the level ends.</summary>
    public bool Stays { get; init; }
}
