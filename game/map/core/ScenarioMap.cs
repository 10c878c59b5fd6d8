using System.Collections.Immutable;

namespace Wemble.Map;

/// <summary>The maps that the story has opened. SAVE: the key names.</summary>
public static class ScenarioMap
{
    const string ScenarioLastMapId = "Scenaio_Last_Map_Id", AvailableMapIds = "Available_Map_Id_";

    /// <summary>PERF: the map asks for these every second.</summary>
    static readonly ImmutableArray<string> firstKeys = [AvailableMapIds + 0, AvailableMapIds + 1, AvailableMapIds + 2];

    static Prefs Prefs => Run.Current.Get<Prefs>();

    static string KeyOf(int mapId) => mapId >= 0 && mapId < firstKeys.Length ? firstKeys[mapId] : AvailableMapIds + mapId;

    /// <summary>Where the story took the player last. Setting it opens that map.</summary>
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
