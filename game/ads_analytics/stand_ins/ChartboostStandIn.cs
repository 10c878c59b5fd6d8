namespace Wemble.AdsAnalytics;

/// <summary>Takes the place of Chartboost's library, and passes its calls on to a <see cref="StandInNetwork"/>.</summary>
sealed class ChartboostStandIn(StandInNetwork network) : IChartboostSdk
{
    public event Action<string>? Cached, Clicked, Completed, Dismissed;
    public event Action<string, ChartboostError>? FailedToLoad;

    public void Create(string appId, string signature, bool autoCache) { }
    public bool HasRewardedVideo(string location) => network.IsLoaded(location);

    public void CacheRewardedVideo(string location) => network.Load(location, isLoaded =>
    {
        if (isLoaded) Cached?.Invoke(location);
        else FailedToLoad?.Invoke(location, ChartboostError.NoAdFound);
    });

    public void ShowRewardedVideo(string location)
    {
        network.Show(location, isRewarded: true,
            opened: () => { },  // this library has no such event
            clicked: () => Clicked?.Invoke(location),
            ended: OnEnded,
            failed: OnFailed);

        void OnEnded(bool isWatched)
        {
            if (isWatched) Completed?.Invoke(location);
            Dismissed?.Invoke(location);
        }

        void OnFailed(string reason)
        {
            bool isKnown = Enum.TryParse(reason, out ChartboostError error);
            FailedToLoad?.Invoke(location, isKnown ? error : ChartboostError.Other);
        }
    }
}
