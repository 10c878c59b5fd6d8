using Wemble.AdsAnalytics;

namespace Wemble.Tests.AdsAnalytics;

/// <summary>An advert network's library that opens a film only when a test calls <see cref="PlayFilm"/>.</summary>
sealed class ManualAdLibrary : IAdiverySdk
{
    string shownId = "";

    public event Action<string>? Loaded, Shown, InterstitialClicked, InterstitialClosed;
    public event Action<string, bool>? RewardedClosed;
    public event Action<string, string>? Error;

    public bool Throws { get; init; }

    public void Configure(string appId) => (Loaded + InterstitialClicked + InterstitialClosed)?.Invoke("");
    public void PrepareInterstitialAd(string id) => PrepareRewardedAd(id);
    public bool IsLoaded(string id) => !Throws;
    public void Show(string id) => shownId = id;

    public void PrepareRewardedAd(string id)
    {
        if (Throws) throw new InvalidOperationException("Not today.");
        Error?.Invoke(id, "load failed");
    }

    /// <summary>Reports that the film has opened, and that the player has watched it to the end.</summary>
    public void PlayFilm()
    {
        Shown?.Invoke(shownId);
        RewardedClosed?.Invoke(shownId, true);
    }
}
