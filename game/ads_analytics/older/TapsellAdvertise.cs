namespace Wemble.AdsAnalytics;

public sealed class TapsellAdvertise(Run run, ITapsellSdk sdk) : IAdvertise
{
    readonly TapsellZones zones = new(run, sdk);
    readonly Dictionary<VideoAdType, Action?> finishedOf = [];

    public void Initialize() => zones.Start();

    public void RequestVideoAd(VideoAdType type, Action? finished)
    {
        finishedOf[type] = finished;
        zones.Request(type, _ => finishedOf[type]?.Invoke());
    }

    public bool IsVideoCached(VideoAdType type) => zones.Has(type);
    public void ShowRewardVideoAd(VideoAdType type, AdCallbacks callbacks) => zones.Show(type, callbacks);
    public void CancelVideoRequest(VideoAdType type) => finishedOf[type] = null;
}
