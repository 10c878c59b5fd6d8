using Wemble.Foundation;
using Wemble.LiveOps;
using Wemble.LiveOps.Collectors;

namespace Wemble.Events;

/// <summary>The splash's event as older versions knew it: registered, never asked for. It mirrors its status in a stored flag.</summary>
public sealed class SplashDataModel : ILiveOpsDataModel<SplashDataModel>
{
    // SAVE: the key name.
    const string ActiveKey = "splash_background_liveOps_active";

    public LiveOpsStatus LiveOpsStatus
    {
        get;
        set
        {
            field = value;
            Stored.Set(ActiveKey, value == LiveOpsStatus.Active);
        }
    }

    public int LiveOpsId { get; set; }
    public Action? OnLiveOpsStatusChange { get; set; }

    public string GetKey() => DynamicSplashDataModel.Key;
    public void SetLiveOpsDataModel(SplashDataModel? data) { }
}
