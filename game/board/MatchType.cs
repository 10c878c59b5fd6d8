namespace Wemble.Board;

/// <summary>A tile's colour. None is no colour; in a target it means any colour. SAVE: the numbers are stored.</summary>
public enum MatchType
{
    Yellow = 0, Red = 1, Blue = 2, Green = 3, Purple = 4, Orange = 5, None = 1000,
}
