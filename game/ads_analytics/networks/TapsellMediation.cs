namespace Wemble.AdsAnalytics;

sealed class TapsellMediation(Run run, ITapsellSdk sdk) : IAdMediation
{
    readonly TapsellZones zones = new(run, sdk);

    public void Initialize(Action succeeded, Action failed) => zones.Start(succeeded, failed);

    public bool IsCached(AdPlace place) => zones.Has(place);

    public async Task<bool> Request(AdPlace place, CancellationToken limit)
    {
        bool? isDelivered = null;
        zones.Request(place, answer => isDelivered = answer);
        await AdMediationTaskHelper.WaitForConditionAsync(() => isDelivered != null, limit);
        return isDelivered == true;
    }

    public bool Show(AdPlace place, AdCallbacks callbacks) => zones.Show(place, callbacks);
}
