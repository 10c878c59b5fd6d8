using Wemble.Ui;

namespace Wemble.AdsAnalytics;

/// <summary>Where the game asks for adverts; every request, reward and failure is reported. Buttons go through <see cref="AdvertiseFlowHelper"/>.</summary>
public static class AdHandler
{
    static Run Run => Run.Current;
    static IAdService Service => DependencyInjector.Instance!.GetDependency<IAdService>()!;

    public static AdvertiseServices ServiceName => Service.ActiveMediation?.ServiceName ?? AdvertiseServices.None;
    public static bool IsOpening => Service.IsOpening;

    /// <summary>Starts the networks: not before the player's consent. Until then nothing is delivered.</summary>
    public static void Initialize() =>
        Service.Initialize(LocalizationUtil.LoadConfigsBasedOnGameID<AdServiceConfig>("AdService/").FirstOrDefault()?.TryToGetConfigFromAbTestRepo());

    public static bool IsVideoCached(VideoAdType type) => Service.IsCached(type);
    public static void RequestVideoAd(VideoAdType type, Action? finished = null) => Request(type, finished);
    public static void CancelVideoRequest(VideoAdType type) => Service.CancelRequest(type);

    /// <summary>Has a film ready for a button that the player may soon meet.</summary>
    public static void RequestToCache(VideoAdType type)
    {
        if (Service.ActiveMediation != null && !IsVideoCached(type) && !AdvertiseFlowHelper.IsWaitingFor(type)) RequestVideoAd(type);
    }

    /// <summary>Ask <see cref="IsVideoCached"/> first: with nothing loaded nobody is called. After the opening comes the reward or the close, never both.</summary>
    public static void ShowRewardVideoAd(VideoAdType type, Action? open, Action? reward, Action? close, Action? error) => Show(type, open, reward, close, error);

    /// <summary>Without dialogs and without reports.</summary>
    public static void RequestAndShowVideoAd(VideoAdType type, Action? finished = null, Action? open = null, Action<AdvertiseServices>? reward = null,
        Action? close = null, Action<AdErrorType>? error = null)
    {
        Run.Watch(Both(), "a film");

        async Task Both()
        {
            await Service.Request(type, finished);
            await Service.Show(type, open, reward, close, error);
        }
    }

    public static bool IsInterstitialCached(InterstitialAdType type) => Service.IsCached(type);
    public static void RequestInterstitialAd(InterstitialAdType type, Action? finished = null) => Request(type, finished);
    public static void CancelInterstitialRequest(InterstitialAdType type) => Service.CancelRequest(type);

    public static void ShowInterstitialAd(InterstitialAdType type, Action? open, Action? click = null, Action? closed = null, Action? error = null) =>
        Show(type, open, click, closed, error);

    static AdKind KindOf(AdPlace place) => place.IsRewarded ? AdKind.RewardedVideo : AdKind.Interstitial;

    static void Request(AdPlace place, Action? finished) => Run.Watch(
        Service.Request(place, finished + (() => AnalyticsWrapper.AdEvent(AdAction.Request, KindOf(place), $"{ServiceName}", place.Name, 0))),
        "the request for an advert");

    static void Show(AdPlace place, Action? open, Action? earned, Action? close, Action? error)
    {
        var began = Run.Clock.Utc;
        Run.Watch(Service.Show(place, open, Earned, close, Failed), "an advert");

        void Earned(AdvertiseServices network)
        {
            earned?.Invoke();
            AnalyticsWrapper.AdEvent(AdAction.Show, KindOf(place), $"{network}", place.Name, 0);
            AnalyticsWrapper.AdEvent(place.IsRewarded ? AdAction.RewardReceived : AdAction.Clicked, KindOf(place), $"{network}", place.Name,
                (long)(Run.Clock.Utc - began).TotalSeconds);
        }

        void Failed(AdErrorType reason)
        {
            error?.Invoke();
            AnalyticsWrapper.AdError(AdAction.FailedShow, KindOf(place), $"{ServiceName}", place.Name, reason);
        }
    }
}
