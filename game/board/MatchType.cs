namespace Wemble.Board;

/// <summary>The colour of a tile. None means no colour, or any colour if a target has it. SAVE: don't change the numbers.</summary>
public enum MatchType
{
    Yellow = 0, Red = 1, Blue = 2, Green = 3, Purple = 4, Orange = 5, None = 1000,
}
