namespace Wemble.AdsAnalytics;

/// <summary>A placement's location is its name.</summary>
public sealed class ChartBoostAdvertise(Run run, IChartboostSdk sdk) : PlacementAdvertise(run)
{
    public override void Initialize()
    {
        var account = AdAccount.At(AdvertiseServices.CHARTBOOST);
        sdk.Create(account.AppKey, account.Signature, cachesByItself: true);
        sdk.Cached += location => At(location, "Adv cache successful :").Finish();
        sdk.Clicked += location => At(location, "Adv open :").Open();
        sdk.Completed += location => At(location, "Adv Reward :").Earn();
        sdk.Dismissed += location => At(location, "Adv Closed :").Close();
        sdk.FailedToLoad += Failed;
    }

    public override bool IsVideoCached(VideoAdType type) => sdk.HasRewardedVideo($"{type}");
    protected override void Load(VideoAdType type) => sdk.CacheRewardedVideo($"{type}");
    protected override void Show(VideoAdType type) => sdk.ShowRewardedVideo($"{type}");

    static VideoAdType KindOf(string location) => Enum.GetValues<VideoAdType>().FirstOrDefault(type => $"{type}" == location, VideoAdType.Heart);

    PendingAd At(string location, string line) => Tell(KindOf(location), line + KindOf(location));

    void Failed(string location, ChartboostError error)
    {
        At(location, "Adv cache failed :");
        var ad = Tell(KindOf(location), $"Fail Reason{error}");
        ad.Finish();
        ad.Fail(GetErrorType(error));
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
