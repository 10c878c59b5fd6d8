using Wemble.Ui;

namespace Wemble.AdsAnalytics;

/// <summary>
/// Requests and shows adverts, and reports each request, view, reward and failure. Buttons use <see cref="AdvertiseFlowHelper"/> instead,
/// which also shows the dialogs that the player sees while an advert is loading.
/// </summary>
public static class AdHandler
{
    static Run Run => Run.Current;
    static IAdService Service => DependencyInjector.Instance!.GetDependency<IAdService>()!;

    public static AdvertiseServices ServiceName => Service.ActiveMediation?.ServiceName ?? AdvertiseServices.None;
    public static bool IsOpeningAd => Service.IsOpening;

    /// <summary>Starts the ad networks. Call it only after the player's consent. Before that, no advert can be loaded.</summary>
    public static void Initialize()
    {
        var config = LocalizationUtil.LoadConfigsBasedOnGameID<AdServiceConfig>("AdService/").FirstOrDefault();
        Service.Initialize(config?.TryToGetConfigFromAbTestRepo());
    }

    public static bool IsVideoCached(VideoAdType type) => Service.IsCached(type);
    public static void RequestVideoAd(VideoAdType type, Action? finished = null) => Request(type, finished);
    public static void CancelVideoRequest(VideoAdType type) => Service.CancelRequest(type);

    /// <summary>Loads a video in advance, for a button that the player may see soon.</summary>
    public static void RequestToCache(VideoAdType type)
    {
        if (Service.ActiveMediation == null) return;
        if (IsVideoCached(type)) return;
        if (AdvertiseFlowHelper.IsPlayerWaitingFor(type)) return;
        RequestVideoAd(type);
    }

    /// <summary>
    /// Shows a loaded video. Check <see cref="IsVideoCached"/> first: without one, the callbacks may never be called. After <paramref
    /// name="reward"/>, <paramref name="close"/> isn't called. But a network may report the reward late, after <paramref name="close"/>.
    /// </summary>
    public static void ShowRewardVideoAd(VideoAdType type, Action? open, Action? reward, Action? close, Action? error) =>
        Show(type, open, reward, close, error);

    /// <summary>Loads a video and shows it, without dialogs and without reports.</summary>
    public static void RequestAndShowVideoAd(VideoAdType type, Action? finished = null, Action? open = null,
        Action<AdvertiseServices>? reward = null, Action? close = null, Action<AdErrorType>? error = null)
    {
        Run.Watch(RequestAndShow(), "a film");

        async Task RequestAndShow()
        {
            await Service.Request(type, finished);
            await Service.Show(type, open, reward, close, error);
        }
    }

    public static bool IsInterstitialCached(InterstitialAdType type) => Service.IsCached(type);
    public static void RequestInterstitialAd(InterstitialAdType type, Action? finished = null) => Request(type, finished);
    public static void CancelInterstitialRequest(InterstitialAdType type) => Service.CancelRequest(type);

    public static void ShowInterstitialAd(InterstitialAdType type, Action? open, Action? click = null, Action? closed = null,
        Action? error = null) =>
        Show(type, open, click, closed, error);

    static AdKind KindOf(AdPlace place) => place.IsRewarded ? AdKind.RewardedVideo : AdKind.Interstitial;

    static void Request(AdPlace place, Action? finished)
    {
        Run.Watch(Service.Request(place, finished + ReportRequest), "the request for an advert");

        void ReportRequest() => AnalyticsWrapper.AdEvent(AdAction.Request, KindOf(place), $"{ServiceName}", place.Name, duration: 0);
    }

    static void Show(AdPlace place, Action? opened, Action? rewardedOrClicked, Action? closed, Action? failed)
    {
        var startTime = Run.Clock.Utc;
        Run.Watch(Service.Show(place, opened, OnRewardedOrClicked, closed, OnFailed), "an advert");

        void OnRewardedOrClicked(AdvertiseServices network)
        {
            rewardedOrClicked?.Invoke();

            // An advert counts as shown when the player gets the reward or clicks.
            AnalyticsWrapper.AdEvent(AdAction.Show, KindOf(place), $"{network}", place.Name, duration: 0);
            var action = place.IsRewarded ? AdAction.RewardReceived : AdAction.Clicked;
            long seconds = (long)(Run.Clock.Utc - startTime).TotalSeconds;
            AnalyticsWrapper.AdEvent(action, KindOf(place), $"{network}", place.Name, seconds);
        }

        void OnFailed(AdErrorType reason)
        {
            failed?.Invoke();
            AnalyticsWrapper.AdError(AdAction.FailedShow, KindOf(place), $"{ServiceName}", place.Name, reason);
        }
    }
}
