namespace Wemble.Meta;

/// <summary>
/// Stores in which order the areas of the map are loaded. A change applies when the map opens next time. SAVE: don't change the key name.
/// </summary>
public static class MapDecompositionPref
{
    const string Key = "map_decomposition_orderbased";

    /// <summary>If true, the areas are loaded one after the other. If false, each area is loaded when it comes into view.</summary>
    public static bool IsMapDecompositionOrderBased { get => Stored.Bool(Key, true); set => Stored.Set(Key, value); }
}
