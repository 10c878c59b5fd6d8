using Wemble.Board;

namespace Wemble.Level;

/// <summary>
/// A kind of item that the player has to collect, and how many of it are left. With the colour None, items of all colours count, except for
/// colours that have a target of their own.
/// </summary>
public sealed class LevelTarget(ItemType type, MatchType color)
{
    public ItemType Type { get; } = type;
    public MatchType Color { get; } = color;
    public int Left { get; internal set; }
    public bool IsReached => Left <= 0;
}
