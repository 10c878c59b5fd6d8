namespace Wemble.AdsAnalytics;

/// <summary>
/// The library of the ad network Adivery. It keeps the loaded adverts itself. Its events pass the network's id of the placement.
/// </summary>
public interface IAdiverySdk
{
    event Action<string>? Loaded, Shown, InterstitialClicked, InterstitialClosed;

    /// <summary>Passes the placement's id, and whether the player has watched the video to its end.</summary>
    event Action<string, bool>? RewardedClosed;

    /// <summary>Passes the placement's id and the reason.</summary>
    event Action<string, string>? Error;

    void Configure(string appId);
    void PrepareRewardedAd(string id);
    void PrepareInterstitialAd(string id);
    bool IsLoaded(string id);
    void Show(string id);
}
