namespace Wemble.Level;

public enum LevelType
{
    Standard = 0, EndLevelTournament = 1,
}
