using System.Text.Json.Serialization;

namespace Wemble.Online;

/// <summary>One period of a timed event, as the server lists it: when players can join and play, and with which settings.</summary>
public sealed class LiveOpsData
{
    [JsonPropertyName("id")] public int ID;
    [JsonPropertyName("event_definition")] public EventDefinition EventDefinition = new();
    [JsonPropertyName("state_display")] public string StateDisplay = "";
    [JsonPropertyName("pre_active_time"), JsonConverter(typeof(MomentConverter))] public DateTimeOffset PreActiveTime;
    [JsonPropertyName("start_time"), JsonConverter(typeof(MomentConverter))] public DateTimeOffset StartTime;
    [JsonPropertyName("start_join_time"), JsonConverter(typeof(MomentConverter))] public DateTimeOffset StartJoinTime;
    [JsonPropertyName("end_join_time"), JsonConverter(typeof(MomentConverter))] public DateTimeOffset EndJoinTime;
    [JsonPropertyName("end_time"), JsonConverter(typeof(MomentConverter))] public DateTimeOffset EndTime;
}

public sealed class EventDefinition
{
    [JsonPropertyName("id")] public int? ID;
    [JsonPropertyName("play_time_duration")] public int? PlayTimeDuration;  // in seconds. The game doesn't use it
    [JsonPropertyName("config")] public List<LiveOpsConfig> LiveOpsConfigs = [];
}

public sealed class LiveOpsConfig
{
    /// <summary>The settings, by the key of the feature's configuration. Each is a JSON text.</summary>
    [JsonPropertyName("value")] public Dictionary<string, string> PayLoad = [];
    [JsonPropertyName("key")] public string? PayLoadKey;

    /// <summary>
    /// The cohorts that the settings are for. The game needn't check them or the versions below, because the server only sends what is
    /// meant for this player.
    /// </summary>
    [JsonPropertyName("cohort")] public List<Cohort>? Cohorts;
    [JsonPropertyName("min_bundle_version")] public int? MinBundleVersion;
    [JsonPropertyName("max_bundle_version")] public int? MaxBundleVersion;

    public sealed record Cohort(int? id, string? update_date, string? name, int? chance, string? min_app_version, string? max_app_version);
}
