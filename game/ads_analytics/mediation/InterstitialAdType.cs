namespace Wemble.AdsAnalytics;

/// <summary>The placements of interstitials: adverts that appear without the player asking for them.</summary>
public enum InterstitialAdType { Win = 0 }
