namespace Wemble.AdsAnalytics;

/// <summary>
/// Loads and shows adverts of Tapsell for both adapters of this network. Keeps the loaded advert of each placement, which Tapsell calls a
/// zone, until it is shown.
/// </summary>
sealed class TapsellZones(Run run, ITapsellSdk sdk)
{
    readonly AdAccount account = AdAccount.At(AdvertiseServices.TAPSELL);
    readonly Dictionary<AdPlace, TapsellAd> loadedAds = [];

    public void Start(Action? succeeded = null, Action? failed = null)
    {
        sdk.Initialize(account.AppKey,
            name => LogAndCall($"{name} Initialized Successfully.", succeeded),
            error => LogAndCall(error, failed));
        sdk.SetGdprConsent(true);
    }

    void LogAndCall(string message, Action? callback)
    {
        run.Note(message);
        callback?.Invoke();
    }

    public bool IsLoaded(AdPlace place) => loadedAds.ContainsKey(place);

    /// <param name="finished">Called with true if an advert was loaded.</param>
    public void Request(AdPlace place, Action<bool> finished)
    {
        sdk.Request(account.IdOf(place), place.IsRewarded, OnLoaded, OnError);

        void OnLoaded(TapsellAd ad)
        {
            loadedAds[place] = ad;
            finished(true);
        }

        void OnError(string error)
        {
            loadedAds.Remove(place);
            run.Note($"Tapsell Request onError {error}");
            finished(false);
        }
    }

    /// <returns>False if no advert is loaded. No callback is called then.</returns>
    public bool Show(AdPlace place, AdCallbacks callbacks)
    {
        // Each advert can be shown only once, so it is removed at once, whatever the network reports about it later.
        if (!loadedAds.Remove(place, out var ad)) return false;
        bool wasRewarded = false;

        // Tapsell also reports that a rewarded video was closed. The game wants to know it only if there was no reward.
        sdk.Show(ad,
            opened: () => LogAndCall($"Tapsell onOpenAd {ad.ZoneId}", callbacks.Opened),
            rewarded: place.IsRewarded ? OnRewarded : null,
            closed: () => LogAndCall($"Tapsell onCloseAd {ad.ZoneId}", wasRewarded ? null : callbacks.Closed),
            failed: error => LogAndCall($"Tapsell onError {error}", () => callbacks.Failed(AdErrors.GetErrorType(error))));
        return true;

        void OnRewarded()
        {
            if (wasRewarded) return;
            wasRewarded = true;
            LogAndCall($"Tapsell onReward {ad.ZoneId}", callbacks.RewardedOrClicked);
        }
    }
}
