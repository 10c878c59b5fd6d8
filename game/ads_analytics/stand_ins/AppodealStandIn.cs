namespace Wemble.AdsAnalytics;

/// <summary>Takes the place of Appodeal's library, and passes its calls on to a <see cref="StandInNetwork"/>.</summary>
sealed class AppodealStandIn(StandInNetwork network) : IAppodealSdk
{
    public event Action<AppodealNews>? Happened;

    public void Configure(string userId, bool isVerbose, bool isTesting) { }
    public void SetAutoCache(AppodealKinds kinds, bool isOn) { }

    public void Initialize(string appKey, AppodealKinds kinds, Action<IReadOnlyList<string>> started) =>
        network.Start(isStarted => started(isStarted ? [] : ["Appodeal could not be started."]));

    public bool IsLoaded(AppodealKinds kind) => network.IsLoaded($"{kind}");

    public void Cache(AppodealKinds kind) => network.Load($"{kind}", isLoaded =>
    {
        if (isLoaded) Happened?.Invoke(new(kind, AppodealEvent.Loaded));
        else Happened?.Invoke(new(kind, AppodealEvent.FailedToLoad, "No fill"));
    });

    public void Show(AppodealKinds kind)
    {
        bool isRewarded = kind == AppodealKinds.RewardedVideo;
        network.Show($"{kind}", isRewarded,
            opened: () => Raise(AppodealEvent.Shown),
            clicked: () => Raise(AppodealEvent.Clicked),
            ended: OnEnded,
            failed: reason => Happened?.Invoke(new(kind, AppodealEvent.ShowFailed, reason)));

        void Raise(AppodealEvent appodealEvent) => Happened?.Invoke(new(kind, appodealEvent));

        void OnEnded(bool isWatched)
        {
            if (isWatched && isRewarded) Raise(AppodealEvent.Finished);
            Happened?.Invoke(new(kind, AppodealEvent.Closed, IsWatched: isWatched));
        }
    }
}
