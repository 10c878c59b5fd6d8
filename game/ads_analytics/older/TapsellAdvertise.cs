namespace Wemble.AdsAnalytics;

/// <summary>The adapter that uses Tapsell without <see cref="AdService"/>.</summary>
public sealed class TapsellAdvertise(Run run, ITapsellSdk sdk) : IAdvertise
{
    readonly TapsellZones zones = new(run, sdk);

    /// <summary>For each placement, the callback of its newest request.</summary>
    readonly Dictionary<VideoAdType, Action?> finishedCallbacks = [];

    public void Initialize() => zones.Start();

    public void RequestVideoAd(VideoAdType type, Action? finished)
    {
        finishedCallbacks[type] = finished;
        zones.Request(type, _ => finishedCallbacks[type]?.Invoke());
    }

    public bool IsVideoCached(VideoAdType type) => zones.IsLoaded(type);
    public void ShowRewardVideoAd(VideoAdType type, AdCallbacks callbacks) => zones.Show(type, callbacks);
    public void CancelVideoRequest(VideoAdType type) => finishedCallbacks[type] = null;
}
