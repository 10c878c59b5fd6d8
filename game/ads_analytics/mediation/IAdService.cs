namespace Wemble.AdsAnalytics;

/// <summary>Gets adverts from the networks: asks one after another, and shows through the first.</summary>
public interface IAdService : IService
{
    /// <summary>Null while no network is usable.</summary>
    AdMediationData? ActiveMediation { get; }

    /// <summary>
    /// From the call that shows an advert until that has opened or failed. One that runs hides the game: whoever can ask for
    /// the next has seen the last of it, even if its network never says so.
    /// </summary>
    bool IsOpening { get; }

    /// <summary>Only the first call counts.</summary>
    void Initialize(AdServiceConfig? config);

    /// <param name="finished">Belongs to the placement: every request for it that ends calls the newest one, whatever its outcome.</param>
    Task<bool> Request(AdPlace place, Action? finished);

    /// <summary>Running requests go on, and tell nobody.</summary>
    void CancelRequest(AdPlace place);

    bool IsCached(AdPlace place);

    /// <param name="earned">A film was watched to its end, or an interstitial clicked: at this network.</param>
    /// <returns>True when it has opened.</returns>
    Task<bool> Show(AdPlace place, Action? opened, Action<AdvertiseServices>? earned, Action? closed, Action<AdErrorType>? failed);
}
