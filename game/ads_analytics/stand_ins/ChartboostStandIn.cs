namespace Wemble.AdsAnalytics;

sealed class ChartboostStandIn(StandInNetwork network) : IChartboostSdk
{
    public event Action<string>? Cached, Clicked, Completed, Dismissed;
    public event Action<string, ChartboostError>? FailedToLoad;

    public void Create(string appId, string signature, bool cachesByItself) { }
    public bool HasRewardedVideo(string location) => network.IsLoaded(location);

    public void CacheRewardedVideo(string location) => network.Load(location, isFilled =>
    {
        if (isFilled) Cached?.Invoke(location);
        else FailedToLoad?.Invoke(location, ChartboostError.NoAdFound);
    });

    public void ShowRewardedVideo(string location) => network.Show(location, isRewarded: true, () => { }, () => Clicked?.Invoke(location),
        isWatched => (isWatched ? Completed + Dismissed : Dismissed)?.Invoke(location),
        reason => FailedToLoad?.Invoke(location, Enum.TryParse(reason, out ChartboostError error) ? error : ChartboostError.Other));
}
