namespace Wemble.AdsAnalytics;

sealed class AdiveryStandIn(StandInNetwork network) : IAdiverySdk
{
    readonly HashSet<string> interstitials = [];

    // The network never tells how its start went: one that failed just loads nothing.
    bool isStarted;

    public event Action<string>? Loaded, Shown, InterstitialClicked, InterstitialClosed;
    public event Action<string, bool>? RewardedClosed;
    public event Action<string, string>? Error;

    public void Configure(string appId) => network.Start(started => isStarted = started);
    public bool IsLoaded(string id) => network.IsLoaded(id);

    public void PrepareRewardedAd(string id)
    {
        if (isStarted) network.Load(id, Answer);
        else Answer(false);

        void Answer(bool isFilled)
        {
            if (isFilled) Loaded?.Invoke(id);
            else Error?.Invoke(id, "load failed: no fill");
        }
    }

    public void PrepareInterstitialAd(string id)
    {
        interstitials.Add(id);
        PrepareRewardedAd(id);
    }

    public void Show(string id) => network.Show(id, !interstitials.Contains(id), () => Shown?.Invoke(id), () => InterstitialClicked?.Invoke(id),
        isWatched =>
        {
            if (interstitials.Contains(id)) InterstitialClosed?.Invoke(id);
            else RewardedClosed?.Invoke(id, isWatched);
        },
        reason => Error?.Invoke(id, reason));
}
