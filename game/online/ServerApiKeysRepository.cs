namespace Wemble.Online;

/// <summary>
/// The game's keys for the store and the advertising network. The game comes with some, and the server may replace them. SAVE: don't rename
/// the key or the members.
/// </summary>
public sealed class ServerApiKeysRepository
{
    internal const string Key = "server_api_keys_prefs";
    const string Path = "data/ServerApiKeys/ServerApiKeysRepository";

    public sealed record Keys(MarketApiKeys? market, AdvertiseApiKeys? advertise);

    Keys keys;

    public ServerApiKeysRepository(Run run)
    {
        keys = run.Get<Assets>().Load<Keys>(Path)!;
        Replace(RemoteEntry.Parse<Keys>(Secrets.Read(Key)));  // the keys of the last run, which the server may have sent
    }

    public MarketApiKeys Market => keys.market!;
    public AdvertiseApiKeys Advertise => keys.advertise!;

    /// <summary>Replaces the keys with those from the server. Parts that are null keep their current keys.</summary>
    public void Replace(Keys? newKeys)
    {
        keys = new(newKeys?.market ?? Market, newKeys?.advertise ?? Advertise);
        Secrets.Write(Key, StoredJson.Write(keys));
    }

    /// <summary>The current keys, as text to copy into the server's configuration.</summary>
    public string GenerateJson() => $"\"api_keys\":{StoredJson.Write(keys)}";
}

public sealed record MarketApiKeys(string? key, string? verificationUrl);

public sealed record AdvertiseApiKeys(string? apiKey, List<VideoAdvertiseType?>? zoneKeys)
{
    /// <summary>The advertising network's key for this type of advert. If the list has several, the last one counts.</summary>
    public string? GetZoneKey(VideoAdType type) => zoneKeys?.FindLast(zone => zone?.type == type)?.key;
}

public sealed record VideoAdvertiseType(VideoAdType type, string? key);
