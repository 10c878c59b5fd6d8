using System.Text.Json.Serialization;

namespace Wemble.LiveOps;

/// <summary>Whether an event is running, and its dates. SAVE: don't rename the members.</summary>
public sealed class LiveOpsActivationModel
{
    public LiveOpsStatus LiveOpsStatus = LiveOpsStatus.NoInternet;

    // The event is announced from PreActiveTime on. Players can join it until EndJoinTime.
    [JsonConverter(typeof(MomentConverter))] public DateTimeOffset PreActiveTime, StartTime, EndJoinTime, EndTime;
}
