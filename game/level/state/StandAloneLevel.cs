namespace Wemble.Level;

/// <summary>What the level scene plays when it is started on its own: content/data/LevelEditor/GameLevelController.json.</summary>
public sealed class StandAloneLevel
{
    public int DefaultLevelToPlay = 1;
    public bool ShouldPlayTestLevel;
    public int CurrentTestLevel = 1;
    public bool HasCohort;
    public string Cohort = "";

    public static StandAloneLevel Current => Run.Current.Get<Assets>().Load<StandAloneLevel>("data/LevelEditor/GameLevelController")!;

    /// <summary>The file as it is: neither the server nor the player's group has a say.</summary>
    public LevelModel Load()
    {
        string name = !ShouldPlayTestLevel ? $"{DefaultLevelToPlay}" : HasCohort ? $"{Cohort}/{CurrentTestLevel}" : $"{CurrentTestLevel}";
        return LevelJson.Read(Run.Current.Get<Assets>().Load<string>($"data/levels/{name}")
            ?? throw new FileNotFoundException($"There is no level {name}. Name another in content/data/LevelEditor/GameLevelController.json."));
    }
}
