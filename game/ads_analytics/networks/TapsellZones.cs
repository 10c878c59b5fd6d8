namespace Wemble.AdsAnalytics;

/// <summary>Keeps the advert that was delivered for each placement until it is shown. Both adapters of the network stand on it.</summary>
sealed class TapsellZones(Run run, ITapsellSdk sdk)
{
    readonly AdAccount account = AdAccount.At(AdvertiseServices.TAPSELL);
    readonly Dictionary<AdPlace, TapsellAd> ads = [];

    public void Start(Action? succeeded = null, Action? failed = null)
    {
        sdk.Initialize(account.AppKey, name => Tell($"{name} Initialized Successfully.", succeeded), error => Tell(error, failed));
        sdk.SetGdprConsent(true);
    }

    void Tell(string line, Action? next)
    {
        run.Note(line);
        next?.Invoke();
    }

    public bool Has(AdPlace place) => ads.ContainsKey(place);

    public void Request(AdPlace place, Action<bool> answered) => sdk.Request(account.IdOf(place), place.IsRewarded,
        ad =>
        {
            ads[place] = ad;
            answered(true);
        },
        error =>
        {
            ads.Remove(place);
            Tell($"Tapsell Request onError {error}", () => answered(false));
        });

    /// <summary>An advert is shown once, whether or not its end is ever heard of.</summary>
    /// <returns>False with none delivered: nobody is called.</returns>
    public bool Show(AdPlace place, AdCallbacks callbacks)
    {
        if (!ads.Remove(place, out var ad)) return false;
        bool isRewarded = false;
        sdk.Show(ad,
            () => Tell($"Tapsell onOpenAd {ad.ZoneId}", callbacks.Opened),
            place.IsRewarded ? Reward : null,
            () => Tell($"Tapsell onCloseAd {ad.ZoneId}", isRewarded ? null : callbacks.Closed),
            error => Tell($"Tapsell onError {error}", () => callbacks.Failed(AdErrors.GetErrorType(error))));
        return true;

        void Reward()
        {
            if (isRewarded) return;
            isRewarded = true;
            Tell($"Tapsell onReward {ad.ZoneId}", callbacks.Earned);
        }
    }
}
