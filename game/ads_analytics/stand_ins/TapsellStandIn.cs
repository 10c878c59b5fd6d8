namespace Wemble.AdsAnalytics;

sealed class TapsellStandIn(StandInNetwork network) : ITapsellSdk
{
    public void Initialize(string appKey, Action<string> succeeded, Action<string> failed) => network.Start(started =>
    {
        if (started) succeeded("Tapsell");
        else failed("Tapsell could not be started.");
    });

    public void SetGdprConsent(bool isGranted) { }

    public void Request(string zoneId, bool isRewarded, Action<TapsellAd> delivered, Action<string> failed) => network.Load(zoneId, isFilled =>
    {
        if (isFilled) delivered(new(ResponseId: zoneId, zoneId));
        else failed("No fill");
    });

    public void Show(TapsellAd ad, Action opened, Action? rewarded, Action closed, Action<string> failed) =>
        network.Show(ad.ResponseId, rewarded != null, opened, () => { }, isWatched => (isWatched ? rewarded + closed : closed)(), failed);
}
