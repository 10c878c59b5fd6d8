using System.Text.Json.Serialization;
using Wemble.Foundation;

namespace Wemble.LiveOps.Providers;

/// <summary>All that an activation model needs but its key. It can be stored as it is. SAVE: the names.</summary>
public abstract class LiveOpsActivationModel : ILiveOpsActivationModel
{
    [JsonIgnore] public Action? ModelChanged { get; set; }
    public LiveOpsStatus LiveOpsStatus { get; set; }
    [JsonConverter(typeof(MomentConverter))] public DateTimeOffset PreActiveTime { get; set; }
    [JsonConverter(typeof(MomentConverter))] public DateTimeOffset StartTime { get; set; }
    [JsonConverter(typeof(MomentConverter))] public DateTimeOffset EndJoinTime { get; set; }
    [JsonConverter(typeof(MomentConverter))] public DateTimeOffset EndTime { get; set; }

    public abstract string GetKey();
}
