using Wemble.Board;

namespace Wemble.Level;

/// <summary>A target as the level defines it. With the colour None, items of all colours count.</summary>
public sealed record LevelTargetModel(ItemType TargetType, MatchType Color, int Count);
