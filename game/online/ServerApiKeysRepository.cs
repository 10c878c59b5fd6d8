namespace Wemble.Online;

/// <summary>Keys of the store and of the advertising network: those of the build, until the server has sent others. SAVE: the key name and the members.</summary>
public sealed class ServerApiKeysRepository
{
    const string Path = "data/ServerApiKeys/ServerApiKeysRepository", Key = "server_api_keys_prefs";

    public sealed record Keys(MarketApiKeys? market, AdvertiseApiKeys? advertise);

    Keys keys;

    public ServerApiKeysRepository(Run run)
    {
        keys = run.Get<Assets>().Load<Keys>(Path)!;
        Replace(RemoteEntry.Parse<Keys>(Secrets.Read(Key)));
    }

    public MarketApiKeys Market => keys.market!;
    public AdvertiseApiKeys Advertise => keys.advertise!;

    /// <summary>What is missing stays as it was.</summary>
    public void Replace(Keys? newer)
    {
        keys = new(newer?.market ?? Market, newer?.advertise ?? Advertise);
        Secrets.Write(Key, StoredJson.Write(keys));
    }

    /// <summary>What to write into the server's configuration.</summary>
    public string GenerateJson() => $"\"api_keys\":{StoredJson.Write(keys)}";
}

public sealed record MarketApiKeys(string? key, string? verificationUrl);

public sealed record AdvertiseApiKeys(string? apiKey, List<VideoAdvertiseType?>? zoneKeys)
{
    /// <summary>Of two entries the later holds.</summary>
    public string? GetZoneKey(VideoAdType type) => zoneKeys?.FindLast(zone => zone?.type == type)?.key;
}

public sealed record VideoAdvertiseType(VideoAdType type, string? key);
