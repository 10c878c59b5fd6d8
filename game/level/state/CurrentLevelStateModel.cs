namespace Wemble.Level;

/// <summary>Describes the level that is being played, for other features.</summary>
public sealed class CurrentLevelStateModel
{
    public int LevelNumber { get; set; }
    public bool IsTournamentMode { get; set; }
    public DifficultyUi LevelUiDifficulty { get; set; }

    /// <summary>True only while <see cref="OnLevelStart"/> is being raised.</summary>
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
