namespace Wemble.Level;

/// <summary>Tells other features which level is played.</summary>
public sealed class CurrentLevelStateModel
{
    public int LevelNumber { get; set; }
    public bool IsTournamentMode { get; set; }
    public DifficultyUi LevelUiDifficulty { get; set; }

    /// <summary>True only while <see cref="OnLevelStart"/> is told.</summary>
    public bool TriggerStartLevel { get; private set; }
    public event Action OnLevelStart = () => { };

    public string GetLevelGameMode() => IsTournamentMode ? "Tournament" : "Normal";

    public void TellStart()
    {
        TriggerStartLevel = true;
        try { OnLevelStart(); }
        finally { TriggerStartLevel = false; }
    }
}
