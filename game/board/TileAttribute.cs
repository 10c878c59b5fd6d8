namespace Wemble.Board;

/// <summary>
/// Names what a level calls this item. The factory finds every item by this mark, so a new item is one new file.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class TileAttribute(RuntimeTileType type) : Attribute
{
    public RuntimeTileType Type { get; } = type;

    /// <summary>How many copies wait in the pool before a level that has this item begins; 0: each one is made anew.</summary>
    public int Pooled { get; init; }
}
