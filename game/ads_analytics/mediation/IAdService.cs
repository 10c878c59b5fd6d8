namespace Wemble.AdsAnalytics;

/// <summary>
/// Loads and shows adverts. To load one, it asks the ad networks one after another. To show one, it uses the first network of the list.
/// </summary>
public interface IAdService : IService
{
    /// <summary>The network that shows the next advert. Null if no network can be used.</summary>
    AdMediationData? ActiveMediation { get; }

    /// <summary>
    /// True from the call that shows an advert until the advert opens or fails. It is false again while the advert runs. Otherwise, a
    /// network that never reports the end would block all further adverts.
    /// </summary>
    bool IsOpening { get; }

    /// <summary>Starts the networks. Further calls do nothing.</summary>
    void Initialize(AdServiceConfig? config);

    /// <summary>Loads an advert.</summary>
    /// <param name="finished">
    /// Called when the request ends, whether or not an advert was loaded. Each placement has only one such callback: a new request replaces
    /// it, and each request that ends calls the newest one.
    /// </param>
    Task<bool> Request(AdPlace place, Action? finished);

    /// <summary>Removes the placement's callback. Running requests continue.</summary>
    void CancelRequest(AdPlace place);

    bool IsCached(AdPlace place);

    /// <param name="rewardedOrClicked">
    /// Called with the network when a rewarded video was watched to its end, or an interstitial was clicked.
    /// </param>
    /// <returns>Whether the advert has opened.</returns>
    Task<bool> Show(
        AdPlace place, Action? opened, Action<AdvertiseServices>? rewardedOrClicked, Action? closed, Action<AdErrorType>? failed);
}
