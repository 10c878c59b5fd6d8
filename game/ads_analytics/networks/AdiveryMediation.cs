namespace Wemble.AdsAnalytics;

/// <summary>The adapter through which <see cref="AdService"/> uses Adivery.</summary>
sealed class AdiveryMediation(Run run, IAdiverySdk sdk) : IAdMediation
{
    readonly AdAccount account = AdAccount.At(AdvertiseServices.ADIVERY);

    /// <summary>The placements that have shown adverts, by the network's id.</summary>
    readonly Dictionary<string, AdiveryPlacement> placementsById = [];

    public void Initialize(Action succeeded, Action failed)
    {
        sdk.Configure(account.AppKey);
        sdk.Loaded += id => run.Note($"Adv Loaded :{id}");
        sdk.Shown += id => LogAndFindPlacement("Adv Opened :", id).OnOpened();
        sdk.RewardedClosed += OnRewardedClosed;
        sdk.InterstitialClicked += id => LogAndFindPlacement("Interstitial adv clicked: ", id).OnClicked();
        sdk.InterstitialClosed += id => LogAndFindPlacement("Interstitial adv closed: ", id).OnClosedWithoutReward();
        sdk.Error += OnError;
        succeeded();  // the library never reports a failed start: it just loads no adverts then
    }

    public bool IsCached(AdPlace place) => sdk.IsLoaded(account.IdOf(place));

    public async Task<bool> Request(AdPlace place, CancellationToken cancellation)
    {
        string id = account.IdOf(place);
        if (place.IsRewarded) sdk.PrepareRewardedAd(id);
        else sdk.PrepareInterstitialAd(id);
        await AdMediationTaskHelper.WaitForConditionAsync(() => sdk.IsLoaded(id), cancellation);
        return true;  // also after a cancellation, but then the caller ignores it
    }

    public bool Show(AdPlace place, AdCallbacks callbacks)
    {
        string id = account.IdOf(place);
        if (!sdk.IsLoaded(id)) return false;
        PlacementOf(id).Add(callbacks);
        sdk.Show(id);
        return true;
    }

    AdiveryPlacement PlacementOf(string id)
    {
        if (placementsById.TryGetValue(id, out var placement)) return placement;
        placement = new(run);
        placementsById[id] = placement;
        return placement;
    }

    AdiveryPlacement LogAndFindPlacement(string message, string id)
    {
        run.Note(message + id);
        return PlacementOf(id);
    }

    void OnRewardedClosed(string id, bool isWatched)
    {
        if (isWatched) LogAndFindPlacement("Adv Reward :", id).OnRewarded();
        else LogAndFindPlacement("Adv Closed With No Reward:", id).OnClosedWithoutReward();
    }

    void OnError(string id, string reason)
    {
        run.Note($"Adv Err :{reason}");

        // The network itself tries again to load, so the request goes on.
        bool isLoadError = reason.Contains("load failed", StringComparison.Ordinal);
        if (!isLoadError) PlacementOf(id).OnFailed(AdErrors.GetErrorType(reason));
    }
}
