namespace Wemble.Online;

/// <summary>Where an asset comes from: the entry itself, a path of the content, or that path in the pack of a label.</summary>
public sealed record LoadConfig(string mainKey = "", string resourceAddress = "", string? label = null)
{
    [System.Text.Json.Serialization.JsonIgnore] public object? directAsset { get; init; }
}

public sealed record LoadRepository(List<LoadConfig?> loadConfigs)
{
    /// <summary>Of the offline entries the first of a key holds, of the online ones the last; those replace these and keep their place.</summary>
    public static OrderedDictionary<string, LoadConfig> Merge(LoadRepository offline, LoadRepository? online, Action<string> log)
    {
        var table = new OrderedDictionary<string, LoadConfig>();
        foreach (var (i, entry) in offline.loadConfigs.Index())
            if (entry == null) log($"found null in loadConfigs at index: {i}");
            else if (!table.TryAdd(entry.mainKey, entry)) log($"The key stands twice ***** {entry.mainKey}");
        foreach (var entry in online?.loadConfigs.OfType<LoadConfig>() ?? []) table[entry.mainKey] = entry;
        return table;
    }
}
