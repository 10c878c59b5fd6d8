namespace Wemble.AdsAnalytics;

/// <summary>A network that keeps its loaded films itself and names the placement in its events.</summary>
public abstract class PlacementAdvertise(Run run) : IAdvertise
{
    readonly Dictionary<VideoAdType, PendingAd> pending = Enum.GetValues<VideoAdType>().ToDictionary(type => type, _ => new PendingAd());

    public abstract void Initialize();
    public abstract bool IsVideoCached(VideoAdType type);
    protected abstract void Load(VideoAdType type);
    protected abstract void Show(VideoAdType type);

    private protected PendingAd Tell(VideoAdType type, string line)
    {
        run.Note(line);
        return pending[type];
    }

    public void RequestVideoAd(VideoAdType type, Action? finished)
    {
        pending[type].Finished = finished;
        if (IsVideoCached(type) || run.Get<Device>().IsOnline) Load(type);
        else pending[type].Finish();
    }

    public void ShowRewardVideoAd(VideoAdType type, AdCallbacks callbacks)
    {
        if (!IsVideoCached(type)) return;
        pending[type].Expect(callbacks);
        Show(type);
    }

    public void CancelVideoRequest(VideoAdType type) => pending[type].Finished = null;
}
