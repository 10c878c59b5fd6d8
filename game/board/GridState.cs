namespace Wemble.Board;

/// <summary>What the board is doing. After a tap: Match for a group of tiles, MatchSpecial for a group of specials.</summary>
public enum GridState
{
    None = 0, Init = 1, Idle = 2, Match = 3, MatchSpecial = 4, Falling = 5, MatchSingleItem = 6,
}
