using System.Text.Json.Serialization;

namespace Wemble.Online;

public sealed class NakamaServerConfigModel
{
    [JsonPropertyName("host")] public string Host = "";
    [JsonPropertyName("p")] public int Port;
    [JsonPropertyName("k")] public string Key = "";
    [JsonPropertyName("h")] public string HttpType = "";
    [JsonPropertyName("cu")] public string CreateUrl = "";
    [JsonPropertyName("sddwlo")] public bool shouldDeleteDataWhenLogout;

    /// <summary>What to write into the configuration of a group of players.</summary>
    public string GenerateJson() => $"\"nakama_config\":{StoredJson.Write(this)}";
}
