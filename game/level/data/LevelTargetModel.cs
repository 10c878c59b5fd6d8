using Wemble.Board;

namespace Wemble.Level;

/// <summary>One target of the running level; colour None takes any colour.</summary>
public sealed record LevelTargetModel(ItemType TargetType, MatchType Color, int Count);
