namespace Wemble.AdsAnalytics;

sealed class AdiveryMediation(Run run, IAdiverySdk sdk) : IAdMediation
{
    readonly AdAccount account = AdAccount.At(AdvertiseServices.ADIVERY);

    /// <summary>The adverts that were shown, by the network's id of their placement.</summary>
    readonly Dictionary<string, AdiveryShows> showsById = [];

    public void Initialize(Action succeeded, Action failed)
    {
        sdk.Configure(account.AppKey);
        sdk.Loaded += id => run.Note($"Adv Loaded :{id}");
        sdk.Shown += id => LogAndFindShows("Adv Opened :", id).OnOpened();
        sdk.RewardedClosed += OnRewardedClosed;
        sdk.InterstitialClicked += id => LogAndFindShows("Interstitial adv clicked: ", id).OnClicked();
        sdk.InterstitialClosed += id => LogAndFindShows("Interstitial adv closed: ", id).OnClosedWithoutReward();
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
        return true;
    }

    public bool Show(AdPlace place, AdCallbacks callbacks)
    {
        string id = account.IdOf(place);
        if (!sdk.IsLoaded(id)) return false;
        ShowsOf(id).Add(callbacks);
        sdk.Show(id);
        return true;
    }

    AdiveryShows ShowsOf(string id)
    {
        if (showsById.TryGetValue(id, out var shows)) return shows;
        shows = new(run);
        showsById[id] = shows;
        return shows;
    }

    AdiveryShows LogAndFindShows(string message, string id)
    {
        run.Note(message + id);
        return ShowsOf(id);
    }

    void OnRewardedClosed(string id, bool isWatched)
    {
        if (isWatched) LogAndFindShows("Adv Reward :", id).OnRewarded();
        else LogAndFindShows("Adv Closed With No Reward:", id).OnClosedWithoutReward();
    }

    void OnError(string id, string reason)
    {
        run.Note($"Adv Err :{reason}");

        // The network itself tries again to load, so the request goes on.
        bool isLoadError = reason.Contains("load failed", StringComparison.Ordinal);
        if (!isLoadError) ShowsOf(id).OnFailed(AdErrors.GetErrorType(reason));
    }
}
