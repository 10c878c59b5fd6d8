namespace Wemble.Board;

/// <summary>What the board is doing. When it becomes Idle, a pending move is subtracted from the player's moves.</summary>
public enum GridState
{
    None = 0, Init = 1, Idle = 2, Match = 3, MatchSpecial = 4, Falling = 5, MatchSingleItem = 6,
}
