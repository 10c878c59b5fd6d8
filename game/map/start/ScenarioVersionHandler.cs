namespace Wemble.Map;

/// <summary>SAVE: the key names.</summary>
public static class ScenarioPrefs
{
    const string VersionKey = "scenario_config_scenario_version_number", NormalUserKey = "scenario_config_meta_v2_nromal_user";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    /// <summary>The version of the story that the stored map belongs to.</summary>
    public static int ScenarioVersion { get => Prefs.Int(VersionKey, 1); set => Store(VersionKey, value); }

    /// <summary>The map is stored as elements: nothing of the older items has to be converted.</summary>
    public static bool MetaV2NormalUser { get => Prefs.Int(NormalUserKey) == 1; set => Store(NormalUserKey, value ? 1 : 0); }

    /// <summary>Only a developer who goes to a task stores a no.</summary>
    public static bool IsReplayAskedFor => Prefs.Has(NormalUserKey) && !MetaV2NormalUser;

    static void Store(string key, int value)
    {
        Prefs.Set(key, value);
        Prefs.Save();
    }
}

/// <summary>Common loads the stored map, Update replays some of its elements, Upgrade all.</summary>
public enum InitializerKind { Common, Update, Upgrade }

/// <summary>Holds the stored map against the story that ships.</summary>
public sealed class ScenarioVersionHandler(ScenarioConfig config)
{
    public static void SetMetaV2NormalUser() => ScenarioPrefs.MetaV2NormalUser = true;

    public bool DoesScenarioNeedToUpdate() => ScenarioPrefs.ScenarioVersion < config.version;

    public bool DoesScenarioNeedIterateScenario() =>
        config.scenarioVersionData.Exists(entry => entry.needToHardChange && entry.version > ScenarioPrefs.ScenarioVersion);

    public void SyncGameScenarioVersion() => ScenarioPrefs.ScenarioVersion = config.version;

    public InitializerKind Choose() =>
        !ScenarioPrefs.MetaV2NormalUser ? InitializerKind.Upgrade
        : !DoesScenarioNeedToUpdate() ? InitializerKind.Common
        : DoesScenarioNeedIterateScenario() ? InitializerKind.Upgrade : InitializerKind.Update;
}
