namespace Wemble.AdsAnalytics;

/// <summary>Keeps the advert that was delivered for each placement until it is used up. Both adapters of the network stand on it.</summary>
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
        error => UseUp(place, $"Tapsell Request onError {error}", () => answered(false)));

    public void Show(AdPlace place, AdCallbacks callbacks)
    {
        if (!ads.TryGetValue(place, out var ad)) return;
        bool isRewarded = false;
        sdk.Show(ad,
            () => Tell($"Tapsell onOpenAd {ad.ZoneId}", callbacks.Opened),
            place.IsRewarded ? Reward : null,
            () => UseUp(place, $"Tapsell onCloseAd {ad.ZoneId}", isRewarded ? null : callbacks.Closed),
            error => UseUp(place, $"Tapsell onError {error}", () => callbacks.Failed(AdErrors.GetErrorType(error))));

        void Reward()
        {
            if (isRewarded) return;
            isRewarded = true;
            UseUp(place, $"Tapsell onReward {ad.ZoneId}", callbacks.Earned);
        }
    }

    void UseUp(AdPlace place, string line, Action? next)
    {
        ads.Remove(place);
        Tell(line, next);
    }
}
