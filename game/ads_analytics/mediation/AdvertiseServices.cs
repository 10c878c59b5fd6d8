namespace Wemble.AdsAnalytics;

/// <summary>The ad networks. SAVE: the numbers are the server's, the names those of the reports.</summary>
public enum AdvertiseServices { ADIVERY = 0, ADMOB = 1, TAPSELL = 2, CHARTBOOST = 3, APPODEAL = 4, None = 1000 }
