namespace Wemble.Board;

/// <summary>What the board is doing. A spent move is charged when it turns Idle.</summary>
public enum GridState
{
    None = 0, Init = 1, Idle = 2, Match = 3, MatchSpecial = 4, Falling = 5, MatchSingleItem = 6,
}
