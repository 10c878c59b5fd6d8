namespace Wemble.AdsAnalytics;

/// <summary>Keeps a film for each named location; its events name the location.</summary>
public interface IChartboostSdk
{
    event Action<string>? Cached, Clicked, Completed, Dismissed;
    event Action<string, ChartboostError>? FailedToLoad;

    void Create(string appId, string signature, bool cachesByItself);
    void CacheRewardedVideo(string location);
    bool HasRewardedVideo(string location);
    void ShowRewardedVideo(string location);
}

public enum ChartboostError { Other, Internal, InternetUnavailable, NetworkFailure, NoHostActivity, NoAdFound, InvalidResponse, InvalidLocation, PrefetchingIncomplete }
