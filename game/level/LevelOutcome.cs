namespace Wemble.Level;

/// <summary>How a level stands. A continue after a loss brings it back to Playing.</summary>
public enum LevelOutcome
{
    Playing, Won, Lost, Left,
}
