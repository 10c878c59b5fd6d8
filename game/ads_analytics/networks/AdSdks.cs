namespace Wemble.AdsAnalytics;

/// <summary>
/// The libraries of the ad networks. This game has stand-ins for all of them. A build with a real library must set it here before the
/// adverts start. If a library calls back on another thread, its adapter must pass the call through <see cref="Run.Post"/>.
/// </summary>
public sealed class AdSdks(Run run)
{
    public IAdiverySdk Adivery { get => field ??= new AdiveryStandIn(StandIn(AdvertiseServices.ADIVERY)); set; }
    public ITapsellSdk Tapsell { get => field ??= new TapsellStandIn(StandIn(AdvertiseServices.TAPSELL)); set; }

    /// <summary>
    /// Creates an adapter that uses one network without the mediation, with its own stand-in. Only developer tools and tests need it.
    /// </summary>
    public IAdvertise WithoutMediation(AdvertiseServices name) => name switch
    {
        AdvertiseServices.ADIVERY => new AdiveryAdvertise(run, new AdiveryStandIn(StandIn(name))),
        AdvertiseServices.TAPSELL => new TapsellAdvertise(run, new TapsellStandIn(StandIn(name))),
        AdvertiseServices.CHARTBOOST => new ChartBoostAdvertise(run, new ChartboostStandIn(StandIn(name))),
        AdvertiseServices.APPODEAL => new AppodealAdvertise(run, new AppodealStandIn(StandIn(name))),
        _ => throw new ArgumentOutOfRangeException(nameof(name), name, "This network has no adapter."),
    };

    StandInNetwork StandIn(AdvertiseServices name) => new(run, run.Get<StandInAds>().SwitchesOf(name));
}
