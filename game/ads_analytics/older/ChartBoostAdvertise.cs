namespace Wemble.AdsAnalytics;

/// <summary>
/// The adapter for Chartboost. The location of a video, which is Chartboost's word for a placement, has the name of its <see
/// cref="VideoAdType"/>.
/// </summary>
public sealed class ChartBoostAdvertise(Run run, IChartboostSdk sdk) : PlacementAdvertise(run)
{
    public override void Initialize()
    {
        var account = AdAccount.At(AdvertiseServices.CHARTBOOST);
        sdk.Create(account.AppKey, account.Signature, autoCache: true);
        sdk.Cached += location => LogAndFindAd(location, "Adv cache successful :").OnRequestFinished();

        // Chartboost doesn't report when an advert opens. The first click shows that it is open. OnOpened ignores all further clicks.
        sdk.Clicked += location => LogAndFindAd(location, "Adv open :").OnOpened();

        sdk.Completed += location => LogAndFindAd(location, "Adv Reward :").OnRewarded();
        sdk.Dismissed += location => LogAndFindAd(location, "Adv Closed :").OnClosed();
        sdk.FailedToLoad += OnFailedToLoad;
    }

    public override bool IsVideoCached(VideoAdType type) => sdk.HasRewardedVideo($"{type}");
    protected override void Load(VideoAdType type) => sdk.CacheRewardedVideo($"{type}");
    protected override void Show(VideoAdType type) => sdk.ShowRewardedVideo($"{type}");

    /// <returns>The placement with this name. For an unknown name, it is <see cref="VideoAdType.Heart"/>.</returns>
    static VideoAdType TypeOf(string location) =>
        Enum.GetValues<VideoAdType>().FirstOrDefault(type => $"{type}" == location, VideoAdType.Heart);

    PendingAd LogAndFindAd(string location, string message)
    {
        var type = TypeOf(location);
        return LogAndFindAd(type, message + type);
    }

    void OnFailedToLoad(string location, ChartboostError error)
    {
        LogAndFindAd(location, "Adv cache failed :");
        var ad = LogAndFindAd(TypeOf(location), $"Fail Reason{error}");
        ad.OnFailedToLoad(GetErrorType(error));
    }

    static AdErrorType GetErrorType(ChartboostError error) => error switch
    {
        ChartboostError.Internal => AdErrorType.InternalError,
        ChartboostError.InternetUnavailable or ChartboostError.NetworkFailure or ChartboostError.NoHostActivity => AdErrorType.Offline,
        ChartboostError.NoAdFound or ChartboostError.InvalidResponse => AdErrorType.NoFill,
        ChartboostError.InvalidLocation => AdErrorType.InvalidRequest,
        ChartboostError.PrefetchingIncomplete => AdErrorType.UnableToPrecache,
        _ => AdErrorType.Undefined,
    };
}
