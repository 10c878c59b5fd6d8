namespace Wemble.AdsAnalytics;

/// <summary>Takes the place of Tapsell's library, and passes its calls on to a <see cref="StandInNetwork"/>.</summary>
sealed class TapsellStandIn(StandInNetwork network) : ITapsellSdk
{
    public void Initialize(string appKey, Action<string> succeeded, Action<string> failed) => network.Start(isStarted =>
    {
        if (isStarted) succeeded("Tapsell");
        else failed("Tapsell could not be started.");
    });

    public void SetGdprConsent(bool isGranted) { }

    public void Request(string zoneId, bool isRewarded, Action<TapsellAd> loaded, Action<string> failed) => network.Load(zoneId, isLoaded =>
    {
        if (isLoaded) loaded(new(ResponseId: zoneId, zoneId));
        else failed("No fill");
    });

    public void Show(TapsellAd ad, Action opened, Action? rewarded, Action closed, Action<string> failed) =>
        network.Show(ad.ResponseId, isRewarded: rewarded != null, opened,
            clicked: () => { },  // this library doesn't report clicks
            ended: isWatched =>
            {
                if (isWatched) rewarded?.Invoke();
                closed();
            },
            failed);
}
