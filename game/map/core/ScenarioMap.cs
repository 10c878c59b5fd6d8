using System.Collections.Immutable;

namespace Wemble.Map;

/// <summary>Stores which maps are available to the player. The story opens them. SAVE: the key names must not change.</summary>
public static class ScenarioMap
{
    const string ScenarioLastMapId = "Scenaio_Last_Map_Id", AvailableMapIds = "Available_Map_Id_";

    /// <summary>PERF: prepared, because the map asks for these keys every second.</summary>
    static readonly ImmutableArray<string> firstKeys = [AvailableMapIds + 0, AvailableMapIds + 1, AvailableMapIds + 2];

    static Prefs Prefs => Run.Current.Get<Prefs>();

    static string KeyOf(int mapId) => mapId >= 0 && mapId < firstKeys.Length ? firstKeys[mapId] : AvailableMapIds + mapId;

    /// <summary>The map to which the story took the player last. Setting it also makes that map available.</summary>
    public static int LastMapId
    {
        get => Prefs.Int(ScenarioLastMapId, 1);
        set
        {
            if (!IsMapAvailable(value)) SetMapIdAvailable(value, true);
            Prefs.Set(ScenarioLastMapId, value);
            Prefs.Save();
        }
    }

    /// <summary>Map 1 is available from the start: the first call stores that.</summary>
    public static bool IsMapAvailable(int mapId)
    {
        if (mapId == 1 && MapIdNotRegisteredInDatabase(mapId)) SetMapIdAvailable(mapId, true);
        return Prefs.Int(KeyOf(mapId)) == 1;
    }

    public static void SetMapIdAvailable(int mapId, bool isAvailable)
    {
        Prefs.Set(KeyOf(mapId), isAvailable ? 1 : 0);
        Prefs.Save();
    }

    public static bool MapIdNotRegisteredInDatabase(int mapId) => !Prefs.Has(KeyOf(mapId));
}
