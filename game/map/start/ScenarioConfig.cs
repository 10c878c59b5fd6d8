namespace Wemble.Map;

/// <summary>The version of the story in this version of the game.</summary>
public sealed class ScenarioConfig : IConfig
{
    public int version = 1;
    public List<ScenarioVersionData> scenarioVersionData = [];
}

/// <param name="needToHardChange">Whether the whole story must be replayed for players whose stored version is older than this one.</param>
public sealed record ScenarioVersionData(int version, bool needToHardChange);

/// <summary>Lists the elements that the story treats differently than before, each with the version that changed this.</summary>
public sealed class ChangeLogRepository : IConfig
{
    public List<ChangeLogData> changeLogData = [];

    /// <returns>The changes that the player's stored map doesn't have yet.</returns>
    public List<ChangeLogData> GetScenarioUpdateChangeLog() =>
        changeLogData.FindAll(entry => entry.version > ScenarioPrefs.ScenarioVersion);
}

public sealed record ChangeLogData(int version, List<string> updatedEntitiesConfig);
