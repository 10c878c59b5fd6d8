namespace Wemble.AdsAnalytics;

/// <summary>The adapter that uses Adivery without <see cref="AdService"/>.</summary>
public sealed class AdiveryAdvertise(Run run, IAdiverySdk sdk) : PlacementAdvertise(run)
{
    readonly AdAccount account = AdAccount.At(AdvertiseServices.ADIVERY);

    public override void Initialize()
    {
        sdk.Configure(account.AppKey);
        sdk.Loaded += id => LogAndFindAd(id, $"Adv Loaded :{id}").OnRequestFinished();
        sdk.Shown += id => LogAndFindAd(id, $"Adv Opened :{id}").OnOpened();
        sdk.RewardedClosed += OnRewardedClosed;
        sdk.Error += OnError;
    }

    public override bool IsVideoCached(VideoAdType type) => sdk.IsLoaded(account.IdOf(type));
    protected override void Load(VideoAdType type) => sdk.PrepareRewardedAd(account.IdOf(type));
    protected override void Show(VideoAdType type) => sdk.Show(account.IdOf(type));

    PendingAd LogAndFindAd(string id, string message) => LogAndFindAd(account.TypeOf(id), message);

    void OnRewardedClosed(string id, bool isWatched)
    {
        if (isWatched) LogAndFindAd(id, $"Adv Reward :{id}").OnRewarded();
        else LogAndFindAd(id, $"Adv Closed With No Reward:{id}").OnClosed();
    }

    void OnError(string id, string reason)
    {
        var ad = LogAndFindAd(id, $"Adv Err :{reason}");

        // The network itself tries again to load, so the request goes on.
        if (reason.Contains("load failed", StringComparison.Ordinal)) return;
        ad.OnFailed(AdErrors.GetErrorType(reason));
        ad.OnRequestFinished();
    }
}
