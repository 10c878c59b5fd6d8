using System.Text.Json.Serialization;

namespace Wemble.LiveOps;

/// <summary>Whether an event is running, and its dates. SAVE: the names of the members.</summary>
public sealed class LiveOpsActivationModel
{
    public LiveOpsStatus LiveOpsStatus = LiveOpsStatus.NoInternet;
    [JsonConverter(typeof(MomentConverter))] public DateTimeOffset PreActiveTime, StartTime, EndJoinTime, EndTime;
}
