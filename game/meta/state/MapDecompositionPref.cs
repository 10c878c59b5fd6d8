namespace Wemble.Meta;

/// <summary>How the map's parts are loaded from the next visit on. SAVE: the key name.</summary>
public static class MapDecompositionPref
{
    const string Key = "map_decomposition_orderbased";

    /// <summary>True: one after the other; false: as they come into view.</summary>
    public static bool IsMapDecompositionOrderBased { get => Stored.Bool(Key, true); set => Stored.Set(Key, value); }
}
