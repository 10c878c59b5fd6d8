namespace Wemble.AdsAnalytics;

/// <summary>The adapter through which <see cref="AdService"/> uses Tapsell.</summary>
sealed class TapsellMediation(Run run, ITapsellSdk sdk) : IAdMediation
{
    readonly TapsellZones zones = new(run, sdk);

    public void Initialize(Action succeeded, Action failed) => zones.Start(succeeded, failed);

    public bool IsCached(AdPlace place) => zones.IsLoaded(place);

    public async Task<bool> Request(AdPlace place, CancellationToken cancellation)
    {
        bool? isLoaded = null;  // null until the network answers
        zones.Request(place, answer => isLoaded = answer);
        await AdMediationTaskHelper.WaitForConditionAsync(() => isLoaded != null, cancellation);
        return isLoaded == true;
    }

    public bool Show(AdPlace place, AdCallbacks callbacks) => zones.Show(place, callbacks);
}
