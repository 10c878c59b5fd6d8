namespace Wemble.Level;

/// <summary>Whether a level attempt is still running, and how it ended. A continue after a loss sets it back to Playing.</summary>
public enum LevelOutcome
{
    Playing, Won, Lost, Left,
}
