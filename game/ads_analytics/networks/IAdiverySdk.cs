namespace Wemble.AdsAnalytics;

/// <summary>Keeps the loaded adverts itself, and answers through events that name the placement's id.</summary>
public interface IAdiverySdk
{
    event Action<string>? Loaded, Shown, InterstitialClicked, InterstitialClosed;

    /// <summary>With it: whether the reward was earned.</summary>
    event Action<string, bool>? RewardedClosed;

    /// <summary>With it: the reason.</summary>
    event Action<string, string>? Error;

    void Configure(string appId);
    void PrepareRewardedAd(string id);
    void PrepareInterstitialAd(string id);
    bool IsLoaded(string id);
    void Show(string id);
}
