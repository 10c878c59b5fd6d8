namespace Wemble.AdsAnalytics;

sealed class AdiveryMediation(Run run, IAdiverySdk sdk) : IAdMediation
{
    readonly AdAccount account = AdAccount.At(AdvertiseServices.ADIVERY);
    readonly Dictionary<string, AdCallbacks> shows = [];
    readonly Dictionary<string, bool> hasOpened = [];

    public void Initialize(Action succeeded, Action failed)
    {
        sdk.Configure(account.AppKey);
        sdk.Loaded += id => run.Note($"Adv Loaded :{id}");
        sdk.Shown += Shown;
        sdk.RewardedClosed += RewardedClosed;
        sdk.InterstitialClicked += id => Tell("Interstitial adv clicked: ", id)?.Earned();
        sdk.InterstitialClosed += id => Tell("Interstitial adv closed: ", id)?.Closed();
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

    public async Task<bool> Show(AdPlace place, AdCallbacks callbacks, CancellationToken limit)
    {
        string id = account.IdOf(place);
        if (!sdk.IsLoaded(id)) return false;
        shows[id] = callbacks;
        hasOpened.Remove(id);
        sdk.Show(id);
        await AdMediationTaskHelper.WaitForConditionAsync(() => hasOpened.ContainsKey(id), limit);
        return hasOpened.GetValueOrDefault(id);
    }

    AdCallbacks? Tell(string line, string id)
    {
        run.Note(line + id);
        return shows.GetValueOrDefault(id);
    }

    void Shown(string id)
    {
        hasOpened[id] = true;
        Tell("Adv Opened :", id)?.Opened();
    }

    void RewardedClosed(string id, bool isEarned)
    {
        if (isEarned) Tell("Adv Reward :", id)?.Earned();
        else Tell("Adv Closed With No Reward:", id)?.Closed();
    }

    /// <summary>A load that failed is tried again by the network: the request waits on.</summary>
    void Error(string id, string reason)
    {
        run.Note($"Adv Err :{reason}");
        if (reason.Contains("load failed", StringComparison.Ordinal)) return;
        hasOpened[id] = false;
        shows.GetValueOrDefault(id)?.Failed(AdErrors.GetErrorType(reason));
    }
}
