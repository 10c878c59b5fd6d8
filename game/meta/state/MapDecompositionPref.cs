namespace Wemble.Meta;

/// <summary>How the map's parts are loaded from the next visit on. SAVE: the key name.</summary>
public static class MapDecompositionPref
{
    const string Key = "map_decomposition_orderbased";

    /// <summary>True: one after the other; false: as they come into view.</summary>
    public static bool IsMapDecompositionOrderBased
    {
        get => Run.Current.Get<Prefs>().Int(Key, 1) == 1;
        set
        {
            var prefs = Run.Current.Get<Prefs>();
            prefs.Set(Key, value ? 1 : 0);
            prefs.Save();
        }
    }
}
