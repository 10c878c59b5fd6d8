namespace Wemble.AdsAnalytics;

/// <summary>The library of the ad network Appodeal. It knows no placements: it loads and shows one advert of each kind.</summary>
public interface IAppodealSdk
{
    event Action<AppodealNews>? Happened;

    void Configure(string userId, bool isVerbose, bool isTesting);
    void SetAutoCache(AppodealKinds kinds, bool isOn);

    /// <param name="started">Called with the errors. The list is empty if the start has succeeded.</param>
    void Initialize(string appKey, AppodealKinds kinds, Action<IReadOnlyList<string>> started);
    void Cache(AppodealKinds kind);
    bool IsLoaded(AppodealKinds kind);
    void Show(AppodealKinds kind);
}

[Flags]
public enum AppodealKinds
{
    Interstitial = 1, RewardedVideo = 2, Banner = 4, BannerTop = 8, BannerBottom = 16, Banners = Banner | BannerTop | BannerBottom,
}

public enum AppodealEvent { Loaded, FailedToLoad, Shown, ShowFailed, Closed, Finished, Clicked, Expired }

/// <summary>What happened to an advert.</summary>
/// <param name="Text">The message of an error.</param>
/// <param name="IsWatched">For a closed video: whether the player has watched it to its end.</param>
public sealed record AppodealNews(AppodealKinds Kind, AppodealEvent Event, string Text = "", bool IsWatched = false);
