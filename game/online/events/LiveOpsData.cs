using System.Text.Json.Serialization;
using Wemble.Foundation;

namespace Wemble.Online;

/// <summary>One occurrence of a timed event, as the server lists it.</summary>
public sealed class LiveOpsData
{
    [JsonPropertyName("id")] public int ID;
    [JsonPropertyName("event_definition")] public EventDefinition EventDefinition = new();
    [JsonPropertyName("state_display")] public string StateDisplay = "";
    [JsonPropertyName("pre_active_time"), JsonConverter(typeof(MomentConverter))] public DateTimeOffset PreActiveTime;
    [JsonPropertyName("start_time"), JsonConverter(typeof(MomentConverter))] public DateTimeOffset StartTime;
    [JsonPropertyName("end_join_time"), JsonConverter(typeof(MomentConverter))] public DateTimeOffset EndJoinTime;
    [JsonPropertyName("end_time"), JsonConverter(typeof(MomentConverter))] public DateTimeOffset EndTime;
}

public sealed class EventDefinition
{
    [JsonPropertyName("config")] public List<LiveOpsConfig> LiveOpsConfigs = [];
}

public sealed class LiveOpsConfig
{
    /// <summary>The features' configurations by key, each a JSON text.</summary>
    [JsonPropertyName("value")] public Dictionary<string, string> PayLoad = [];
}
