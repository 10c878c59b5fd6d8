namespace Wemble.AdsAnalytics;

/// <summary>Loads and shows by the kind of advert.</summary>
public interface IAppodealSdk
{
    event Action<AppodealNews>? Happened;

    void Configure(string userId, bool isVerbose, bool isTesting);
    void SetAutoCache(AppodealKinds kinds, bool isOn);

    /// <param name="started">Gets the errors; none: all went well.</param>
    void Initialize(string appKey, AppodealKinds kinds, Action<IReadOnlyList<string>> started);
    void Cache(AppodealKinds kind);
    bool IsLoaded(AppodealKinds kind);
    void Show(AppodealKinds kind);
}

[Flags]
public enum AppodealKinds { Interstitial = 1, RewardedVideo = 2, Banner = 4, BannerTop = 8, BannerBottom = 16, Banners = Banner | BannerTop | BannerBottom }

public enum AppodealEvent { Loaded, FailedToLoad, Shown, ShowFailed, Closed, Finished, Clicked, Expired }

public sealed record AppodealNews(AppodealKinds Kind, AppodealEvent Event, string Text = "", bool IsWatched = false);
