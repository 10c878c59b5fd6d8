namespace Wemble.AdsAnalytics;

/// <summary>The moment for an advert between a won level and the map. Nobody has one to show yet.</summary>
public sealed class WinInterstitialAdContainer
{
    public event Action Due = () => { };

    public void TryToShow() => Due();
}
