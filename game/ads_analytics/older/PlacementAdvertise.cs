namespace Wemble.AdsAnalytics;

/// <summary>The base of adapters for networks that keep the loaded videos themselves, and whose events name the placement.</summary>
public abstract class PlacementAdvertise(Run run) : IAdvertise
{
    readonly Dictionary<VideoAdType, PendingAd> pendingAds = Enum.GetValues<VideoAdType>().ToDictionary(type => type, _ => new PendingAd());

    public abstract void Initialize();
    public abstract bool IsVideoCached(VideoAdType type);
    protected abstract void Load(VideoAdType type);
    protected abstract void Show(VideoAdType type);

    private protected PendingAd LogAndFindAd(VideoAdType type, string message)
    {
        run.Note(message);
        return pendingAds[type];
    }

    public void RequestVideoAd(VideoAdType type, Action? finished)
    {
        pendingAds[type].RequestFinished = finished;

        // If a video is loaded already, the network needs no connection: it only reports that video again.
        if (IsVideoCached(type) || run.Get<Device>().IsOnline) Load(type);
        else pendingAds[type].OnRequestFinished();
    }

    public void ShowRewardVideoAd(VideoAdType type, AdCallbacks callbacks)
    {
        if (!IsVideoCached(type)) return;
        pendingAds[type].SetCallbacks(callbacks);
        Show(type);
    }

    public void CancelVideoRequest(VideoAdType type) => pendingAds[type].RequestFinished = null;
}
