namespace Wemble.Map;

/// <summary>The version of the story that ships with the game.</summary>
public sealed class ScenarioConfig : IConfig
{
    public int version = 1;
    public List<ScenarioVersionData> scenarioVersionData = [];
}

/// <param name="needToHardChange">The whole story has to be replayed for whoever comes from before this version.</param>
public sealed record ScenarioVersionData(int version, bool needToHardChange);

/// <summary>The elements whose part in the story has changed, by version.</summary>
public sealed class ChangeLogRepository : IConfig
{
    public List<ChangeLogData> changeLogData = [];

    public List<ChangeLogData> GetScenarioUpdateChangeLog() => changeLogData.FindAll(entry => entry.version > ScenarioPrefs.ScenarioVersion);
}

public sealed record ChangeLogData(int version, List<string> updatedEntitiesConfig);
