namespace Wemble.AdsAnalytics;

/// <summary>
/// The networks' own libraries. Each is a stand-in until a build puts the real one here, before the adverts start. What a library
/// tells on another thread goes through <see cref="Run.Post"/> first.
/// </summary>
public sealed class AdSdks(Run run)
{
    public IAdiverySdk Adivery { get => field ??= new AdiveryStandIn(StandIn(AdvertiseServices.ADIVERY)); set; }
    public ITapsellSdk Tapsell { get => field ??= new TapsellStandIn(StandIn(AdvertiseServices.TAPSELL)); set; }

    /// <summary>A network without the mediation, on a stand-in of its own. The game itself uses none.</summary>
    public IAdvertise Alone(AdvertiseServices name) => name switch
    {
        AdvertiseServices.ADIVERY => new AdiveryAdvertise(run, new AdiveryStandIn(StandIn(name))),
        AdvertiseServices.TAPSELL => new TapsellAdvertise(run, new TapsellStandIn(StandIn(name))),
        AdvertiseServices.CHARTBOOST => new ChartBoostAdvertise(run, new ChartboostStandIn(StandIn(name))),
        AdvertiseServices.APPODEAL => new AppodealAdvertise(run, new AppodealStandIn(StandIn(name))),
        _ => throw new ArgumentOutOfRangeException(nameof(name), name, "This network has no adapter."),
    };

    StandInNetwork StandIn(AdvertiseServices name) => new(run, run.Get<StandInAds>().Of(name));
}
