namespace Wemble.AdsAnalytics;

sealed class AppodealStandIn(StandInNetwork network) : IAppodealSdk
{
    public event Action<AppodealNews>? Happened;

    public void Configure(string userId, bool isVerbose, bool isTesting) { }
    public void SetAutoCache(AppodealKinds kinds, bool isOn) { }

    public void Initialize(string appKey, AppodealKinds kinds, Action<IReadOnlyList<string>> started) =>
        network.Start(isStarted => started(isStarted ? [] : ["Appodeal could not be started."]));

    public bool IsLoaded(AppodealKinds kind) => network.IsLoaded($"{kind}");

    public void Cache(AppodealKinds kind) =>
        network.Load($"{kind}", isFilled => Happened?.Invoke(isFilled ? new(kind, AppodealEvent.Loaded) : new(kind, AppodealEvent.FailedToLoad, "No fill")));

    public void Show(AppodealKinds kind)
    {
        bool isRewarded = kind == AppodealKinds.RewardedVideo;
        network.Show($"{kind}", isRewarded, () => Tell(AppodealEvent.Shown), () => Tell(AppodealEvent.Clicked), Ended,
            reason => Happened?.Invoke(new(kind, AppodealEvent.ShowFailed, reason)));

        void Tell(AppodealEvent what) => Happened?.Invoke(new(kind, what));

        void Ended(bool isWatched)
        {
            if (isWatched && isRewarded) Tell(AppodealEvent.Finished);
            Happened?.Invoke(new(kind, AppodealEvent.Closed, IsWatched: isWatched));
        }
    }
}
