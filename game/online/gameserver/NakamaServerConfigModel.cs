using System.Text.Json.Serialization;

namespace Wemble.Online;

/// <summary>The address and the key of the game server, which runs the rocket tournament.</summary>
public sealed class NakamaServerConfigModel
{
    /// <summary>If it is empty, the main server is also the game server.</summary>
    [JsonPropertyName("host")] public string Host = "";
    [JsonPropertyName("p")] public int Port;
    [JsonPropertyName("k")] public string Key = "";
    [JsonPropertyName("h")] public string HttpType = "";  // "http" or "https"
    [JsonPropertyName("cu")] public string CreateUrl = "";  // where the game asks for a tournament, see NakamaServerApi
    [JsonPropertyName("sddwlo")] public bool shouldDeleteDataWhenLogout;  // only stored: the game doesn't use it

    /// <summary>These settings, as text to copy into the server's configuration of a cohort.</summary>
    public string GenerateJson() => $"\"nakama_config\":{StoredJson.Write(this)}";
}
