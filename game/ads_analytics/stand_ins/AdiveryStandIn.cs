namespace Wemble.AdsAnalytics;

/// <summary>Takes the place of Adivery's library, and passes its calls on to a <see cref="StandInNetwork"/>.</summary>
sealed class AdiveryStandIn(StandInNetwork network) : IAdiverySdk
{
    /// <summary>The ids of the placements that show interstitials.</summary>
    readonly HashSet<string> interstitialIds = [];

    /// <summary>The real library doesn't report whether it has started. If the start fails, it just loads no adverts.</summary>
    bool isStarted;

    public event Action<string>? Loaded, Shown, InterstitialClicked, InterstitialClosed;
    public event Action<string, bool>? RewardedClosed;
    public event Action<string, string>? Error;

    public void Configure(string appId) => network.Start(started => isStarted = started);
    public bool IsLoaded(string id) => network.IsLoaded(id);

    public void PrepareRewardedAd(string id)
    {
        if (isStarted) network.Load(id, OnFinished);
        else OnFinished(false);

        void OnFinished(bool isLoaded)
        {
            if (isLoaded) Loaded?.Invoke(id);
            else Error?.Invoke(id, "load failed: no fill");
        }
    }

    public void PrepareInterstitialAd(string id)
    {
        interstitialIds.Add(id);
        PrepareRewardedAd(id);  // loading is the same for both kinds
    }

    public void Show(string id)
    {
        bool isInterstitial = interstitialIds.Contains(id);
        network.Show(id, isRewarded: !isInterstitial,
            opened: () => Shown?.Invoke(id),
            clicked: () => InterstitialClicked?.Invoke(id),
            ended: isWatched =>
            {
                if (isInterstitial) InterstitialClosed?.Invoke(id);
                else RewardedClosed?.Invoke(id, isWatched);
            },
            failed: reason => Error?.Invoke(id, reason));
    }
}
