namespace Wemble.Board;

/// <summary>
/// Marks a class as a kind of board item and says which type in the levels it belongs to. <see cref="TileFactory"/> finds all marked
/// classes by itself, so they are registered nowhere else.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class TileAttribute(RuntimeTileType type) : Attribute
{
    public RuntimeTileType Type { get; } = type;

    /// <summary>
    /// How many copies are made in advance for a level that has this item. With 0 there is no pool, and each item is a new object.
    /// </summary>
    public int Pooled { get; init; }
}
