namespace Wemble.AdsAnalytics;

/// <summary>Where an advert comes unasked.</summary>
public enum InterstitialAdType { Win = 0 }
