namespace Wemble.AdsAnalytics;

/// <summary>The adapter of one ad network. <see cref="AdService"/> uses all networks through it.</summary>
public interface IAdMediation
{
    /// <summary>Starts the network. One of the two callbacks is called, at once or later.</summary>
    void Initialize(Action succeeded, Action failed);

    /// <summary>Loads an advert.</summary>
    /// <returns>True once an advert is ready.</returns>
    Task<bool> Request(AdPlace place, CancellationToken cancellation);

    /// <summary>Shows a loaded advert. The callbacks may come late or more than once, as the network sends them.</summary>
    /// <returns>False if no advert is loaded. No callback is called then.</returns>
    bool Show(AdPlace place, AdCallbacks callbacks);

    bool IsCached(AdPlace place);
}

/// <param name="RewardedOrClicked">
/// For a rewarded video: the player has watched it to its end, and <paramref name="Closed"/> isn't called afterwards. For an interstitial:
/// the player has clicked on it.
/// </param>
public sealed record AdCallbacks(Action Opened, Action RewardedOrClicked, Action Closed, Action<AdErrorType> Failed);
