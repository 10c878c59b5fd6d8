using System.Text.Json.Serialization;

namespace Wemble.LiveOps;

/// <summary>Whether an event runs, and its times. It is stored as it is. SAVE: the names.</summary>
public sealed class LiveOpsActivationModel
{
    public LiveOpsStatus LiveOpsStatus = LiveOpsStatus.NoInternet;
    [JsonConverter(typeof(MomentConverter))] public DateTimeOffset PreActiveTime, StartTime, EndJoinTime, EndTime;
}
