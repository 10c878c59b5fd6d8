using Wemble.Board;

namespace Wemble.Level;

/// <summary>One thing to collect; colour None takes any colour that has no target of its own.</summary>
public sealed class LevelTarget(ItemType type, MatchType color)
{
    public ItemType Type { get; } = type;
    public MatchType Color { get; } = color;
    public int Left { get; internal set; }
    public bool IsReached => Left <= 0;
}
