namespace Wemble.Map;

/// <summary>Stores to which version of the story the player's saved map belongs. SAVE: the key names must not change.</summary>
public static class ScenarioPrefs
{
    const string VersionKey = "scenario_config_scenario_version_number", NormalUserKey = "scenario_config_meta_v2_nromal_user";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    /// <summary>The version of the story for which the player's map was saved.</summary>
    public static int ScenarioVersion { get => Prefs.Int(VersionKey, 1); set => Store(VersionKey, value); }

    /// <summary>
    /// Whether the player's map is saved in the current format. Otherwise the next build replays the story and converts what is left of
    /// the old map.
    /// </summary>
    public static bool MetaV2NormalUser { get => Prefs.Int(NormalUserKey) == 1; set => Store(NormalUserKey, value ? 1 : 0); }

    /// <summary>
    /// Whether a developer's tool has asked for a replay of the story, for example to jump to another task. Only then is <see
    /// cref="MetaV2NormalUser"/> stored as false.
    /// </summary>
    public static bool IsReplayRequested => Prefs.Has(NormalUserKey) && !MetaV2NormalUser;

    static void Store(string key, int value)
    {
        Prefs.Set(key, value);
        Prefs.Save();
    }
}

/// <summary>
/// The ways to build the map. Common loads the saved map. Update loads it too, but replays the story for some elements. Upgrade replays
/// the story for all elements.
/// </summary>
public enum InitializerKind { Common, Update, Upgrade }

/// <summary>Compares the version of the player's saved map with the version of the story in this game.</summary>
public sealed class ScenarioVersionHandler(ScenarioConfig config)
{
    public static void SetMetaV2NormalUser() => ScenarioPrefs.MetaV2NormalUser = true;

    public bool DoesScenarioNeedToUpdate() => ScenarioPrefs.ScenarioVersion < config.version;

    /// <summary>Whether the story has changed so much that all of it must be replayed.</summary>
    public bool DoesScenarioNeedIterateScenario() =>
        config.scenarioVersionData.Exists(entry => entry.needToHardChange && entry.version > ScenarioPrefs.ScenarioVersion);

    public void SyncGameScenarioVersion() => ScenarioPrefs.ScenarioVersion = config.version;

    public InitializerKind ChooseInitializerKind()
    {
        if (!ScenarioPrefs.MetaV2NormalUser) return InitializerKind.Upgrade;
        if (!DoesScenarioNeedToUpdate()) return InitializerKind.Common;
        return DoesScenarioNeedIterateScenario() ? InitializerKind.Upgrade : InitializerKind.Update;
    }
}
