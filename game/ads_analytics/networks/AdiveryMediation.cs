namespace Wemble.AdsAnalytics;

sealed class AdiveryMediation(Run run, IAdiverySdk sdk) : IAdMediation
{
    readonly AdAccount account = AdAccount.At(AdvertiseServices.ADIVERY);
    readonly Dictionary<string, AdiveryShows> shows = [];

    public void Initialize(Action succeeded, Action failed)
    {
        sdk.Configure(account.AppKey);
        sdk.Loaded += id => run.Note($"Adv Loaded :{id}");
        sdk.Shown += id => At("Adv Opened :", id).Open();
        sdk.RewardedClosed += RewardedClosed;
        sdk.InterstitialClicked += id => At("Interstitial adv clicked: ", id).Last?.Earned();
        sdk.InterstitialClosed += id => At("Interstitial adv closed: ", id).Leave();
        sdk.Error += Error;
        succeeded();
    }

    public bool IsCached(AdPlace place) => sdk.IsLoaded(account.IdOf(place));

    public async Task<bool> Request(AdPlace place, CancellationToken limit)
    {
        string id = account.IdOf(place);
        if (place.IsRewarded) sdk.PrepareRewardedAd(id);
        else sdk.PrepareInterstitialAd(id);
        await AdMediationTaskHelper.WaitForConditionAsync(() => sdk.IsLoaded(id), limit);
        return true;
    }

    public bool Show(AdPlace place, AdCallbacks callbacks)
    {
        string id = account.IdOf(place);
        if (!sdk.IsLoaded(id)) return false;
        Of(id).Add(callbacks);
        sdk.Show(id);
        return true;
    }

    AdiveryShows Of(string id) => shows.TryGetValue(id, out var known) ? known : shows[id] = new(run);

    AdiveryShows At(string line, string id)
    {
        run.Note(line + id);
        return Of(id);
    }

    void RewardedClosed(string id, bool isEarned)
    {
        if (isEarned) At("Adv Reward :", id).Earn();
        else At("Adv Closed With No Reward:", id).Leave();
    }

    /// <summary>A load that failed is tried again by the network: the request waits on.</summary>
    void Error(string id, string reason)
    {
        run.Note($"Adv Err :{reason}");
        if (!reason.Contains("load failed", StringComparison.Ordinal)) Of(id).Last?.Failed(AdErrors.GetErrorType(reason));
    }
}
