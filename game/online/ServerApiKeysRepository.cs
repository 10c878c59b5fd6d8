using System.Text.Json.Nodes;
using Wemble.Host;

namespace Wemble.Online;

/// <summary>Keys of the store and of the advertising network, as the server last sent them. SAVE: the key name and the members.</summary>
public static class ServerApiKeysRepository
{
    const string Key = "server_api_keys_prefs";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    /// <summary>Null before the server sent any.</summary>
    public static string? Stored => Prefs.Protected.TextOrNull(Key);

    public static void Replace(JsonObject keys)
    {
        var kept = new JsonObject { ["market"] = keys["market"]?.DeepClone(), ["advertise"] = keys["advertise"]?.DeepClone() };
        Prefs.Protected.Set(Key, kept.ToJsonString());
        Prefs.Save();
    }
}
