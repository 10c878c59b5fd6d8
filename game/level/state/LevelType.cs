namespace Wemble.Level;

/// <summary>Whether a level is a normal one, or one of the tournament that begins after the last level.</summary>
public enum LevelType
{
    Standard = 0, EndLevelTournament = 1,
}
