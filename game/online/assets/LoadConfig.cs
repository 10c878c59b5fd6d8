namespace Wemble.Online;

/// <summary>Tells where an asset is.</summary>
/// <param name="mainKey">The key by which the asset is asked for.</param>
/// <param name="resourceAddress">The path of its file in the game's content.</param>
/// <param name="label">The pack that must be downloaded first. Null if the file comes with the game.</param>
public sealed record LoadConfig(string mainKey = "", string resourceAddress = "", string? label = null)
{
    /// <summary>The asset itself, if it isn't read from a file.</summary>
    [System.Text.Json.Serialization.JsonIgnore] public object? directAsset { get; init; }
}

/// <summary>A list of assets: one comes with the game, another is downloaded.</summary>
public sealed record LoadRepository(List<LoadConfig?> loadConfigs)
{
    /// <summary>Joins both lists. Downloaded entries replace those of the game with the same key.</summary>
    public static OrderedDictionary<string, LoadConfig> Merge(LoadRepository offline, LoadRepository? online, Action<string> log)
    {
        var merged = new OrderedDictionary<string, LoadConfig>();
        foreach (var (index, entry) in offline.loadConfigs.Index())
        {
            if (entry == null) log($"found null in loadConfigs at index: {index}");
            else if (!merged.TryAdd(entry.mainKey, entry)) log($"The key stands twice ***** {entry.mainKey}");
        }
        foreach (var entry in online?.loadConfigs.OfType<LoadConfig>() ?? []) merged[entry.mainKey] = entry;
        return merged;
    }
}
