namespace Wemble.AdsAnalytics;

/// <summary>
/// The library of the ad network Chartboost. It keeps a video for each location, which is its word for a placement. Its events pass the
/// location.
/// </summary>
public interface IChartboostSdk
{
    event Action<string>? Cached, Clicked, Completed, Dismissed;
    event Action<string, ChartboostError>? FailedToLoad;

    void Create(string appId, string signature, bool autoCache);
    void CacheRewardedVideo(string location);
    bool HasRewardedVideo(string location);
    void ShowRewardedVideo(string location);
}

public enum ChartboostError
{
    Other, Internal, InternetUnavailable, NetworkFailure, NoHostActivity, NoAdFound, InvalidResponse, InvalidLocation,
        PrefetchingIncomplete,
}
