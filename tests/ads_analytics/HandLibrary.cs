using Wemble.AdsAnalytics;

namespace Wemble.Tests.AdsAnalytics;

/// <summary>An advert network's library that is silent until a test lets the film run.</summary>
sealed class HandLibrary : IAdiverySdk
{
    string asked = "";

    public event Action<string>? Loaded, Shown, InterstitialClicked, InterstitialClosed;
    public event Action<string, bool>? RewardedClosed;
    public event Action<string, string>? Error;

    public bool Throws { get; init; }

    public void Configure(string appId) => (Loaded + InterstitialClicked + InterstitialClosed)?.Invoke("");
    public void PrepareInterstitialAd(string id) => PrepareRewardedAd(id);
    public bool IsLoaded(string id) => !Throws;
    public void Show(string id) => asked = id;

    public void PrepareRewardedAd(string id)
    {
        if (Throws) throw new InvalidOperationException("Not today.");
        Error?.Invoke(id, "load failed");
    }

    /// <summary>It opens, and is watched to its end.</summary>
    public void Run()
    {
        Shown?.Invoke(asked);
        RewardedClosed?.Invoke(asked, true);
    }
}
