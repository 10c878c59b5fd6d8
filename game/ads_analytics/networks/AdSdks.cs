using Wemble.Host;

namespace Wemble.AdsAnalytics;

/// <summary>The networks' own libraries. Each is a stand-in until a build puts the real one here, before the adverts start.</summary>
public sealed class AdSdks(Run run)
{
    public IAdiverySdk Adivery { get => field ??= new AdiveryStandIn(StandIn(AdvertiseServices.ADIVERY)); set; }
    public ITapsellSdk Tapsell { get => field ??= new TapsellStandIn(StandIn(AdvertiseServices.TAPSELL)); set; }

    StandInNetwork StandIn(AdvertiseServices name) => new(run, run.Get<StandInAds>().Of(name));
}
