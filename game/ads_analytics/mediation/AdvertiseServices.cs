namespace Wemble.AdsAnalytics;

/// <summary>The ad networks. SAVE: the server uses the numbers, and the reports use the names.</summary>
public enum AdvertiseServices { ADIVERY = 0, ADMOB = 1, TAPSELL = 2, CHARTBOOST = 3, APPODEAL = 4, None = 1000 }
