namespace Wemble.Level;

/// <summary>
/// Which level to play when a developer starts the level scene without the map. Read from
/// content/data/LevelEditor/GameLevelController.json.
/// </summary>
public sealed class StandAloneLevel
{
    public int DefaultLevelToPlay = 1;
    public bool ShouldPlayTestLevel;
    public int CurrentTestLevel = 1;
    public bool HasCohort;
    public string Cohort = "";

    public static StandAloneLevel Current => Run.Current.Get<Assets>().Load<StandAloneLevel>("data/LevelEditor/GameLevelController")!;

    /// <summary>Loads the level from its file. Levels of the server and of the player's own cohort are ignored.</summary>
    public LevelModel Load()
    {
        string? json = Run.Current.Get<Assets>().Load<string>($"data/levels/{FileName}");
        if (json == null)
            throw new FileNotFoundException(
                $"There is no level {FileName}. Name another in content/data/LevelEditor/GameLevelController.json.");
        return LevelJson.Read(json);
    }

    string FileName
    {
        get
        {
            if (!ShouldPlayTestLevel) return $"{DefaultLevelToPlay}";
            return HasCohort ? $"{Cohort}/{CurrentTestLevel}" : $"{CurrentTestLevel}";
        }
    }
}
