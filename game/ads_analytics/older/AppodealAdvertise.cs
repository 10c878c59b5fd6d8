namespace Wemble.AdsAnalytics;

/// <summary>It knows no placements: one film and one interstitial serve them all. Its events may come on any thread.</summary>
public sealed class AppodealAdvertise(Run run, IAppodealSdk sdk) : IAdvertise
{
    enum InitializationStatus { Failed = -1, NotInitializedYet = 0, Initializing = 1, Initialized = 2 }

    readonly PendingAd video = new();
    InitializationStatus status;
    Action? interstitialFinished;
    AdCallbacks? interstitial;

    public void Initialize()
    {
        if (status != InitializationStatus.NotInitializedYet) return;
        status = InitializationStatus.Initializing;
        sdk.SetAutoCache(AppodealKinds.RewardedVideo | AppodealKinds.Banners, false);
        sdk.Configure(GeneralSettingPref.GetShownNumber(), isVerbose: true, isTesting: BuildInfo.GetDefault().buildType == BuildType.Debug);
        sdk.Initialize(AdAccount.At(AdvertiseServices.APPODEAL).AppKey, AppodealKinds.Interstitial | AppodealKinds.RewardedVideo | AppodealKinds.BannerBottom, Started);
    }

    void Started(IReadOnlyList<string> errors)
    {
        if (status != InitializationStatus.Initializing) return;
        foreach (string error in errors) run.Note(error);
        status = errors.Count > 0 ? InitializationStatus.Failed : InitializationStatus.Initialized;
        if (errors.Count > 0) return;
        run.Note("[AppodealInitializer]: SuccessFull Initialization");
        sdk.SetAutoCache(AppodealKinds.RewardedVideo | AppodealKinds.Interstitial, false);
        sdk.Happened += news => run.Post(() => Hear(news));
    }

    public bool CheckForInitialization()
    {
        if (status == InitializationStatus.Initialized) return true;
        run.Note(status switch
        {
            InitializationStatus.Failed => "Initialization Has Been Failed!",
            InitializationStatus.Initializing => "Not Initialized Yet Please Wait For It...",
            _ => "Please First Initialized Appodeal!",
        });
        return false;
    }

    public bool IsVideoCached(VideoAdType type) => CheckForInitialization() && sdk.IsLoaded(AppodealKinds.RewardedVideo);
    public bool IsInterstitialCached(InterstitialAdType type) => CheckForInitialization() && sdk.IsLoaded(AppodealKinds.Interstitial);

    public void RequestVideoAd(VideoAdType type, Action? finished) => Request(AppodealKinds.RewardedVideo, () => video.Finished = finished);
    public void RequestInterstitialAd(InterstitialAdType type, Action? finished) => Request(AppodealKinds.Interstitial, () => interstitialFinished = finished);
    public void ShowRewardVideoAd(VideoAdType type, AdCallbacks callbacks) => Show(AppodealKinds.RewardedVideo, () => video.Expect(callbacks));
    public void ShowInterstitialAd(InterstitialAdType type, AdCallbacks callbacks) => Show(AppodealKinds.Interstitial, () => interstitial = callbacks);

    public void CancelVideoRequest(VideoAdType type)
    {
        if (CheckForInitialization()) video.Finished = null;
    }

    public void CancelInterstitialRequest(InterstitialAdType type)
    {
        if (CheckForInitialization()) interstitialFinished = null;
    }

    void Request(AppodealKinds kind, Action remember)
    {
        if (!CheckForInitialization()) return;
        remember();
        sdk.Cache(kind);
    }

    void Show(AppodealKinds kind, Action remember)
    {
        if (!CheckForInitialization()) return;
        remember();
        if (sdk.IsLoaded(kind)) sdk.Show(kind);
    }

    void Hear(AppodealNews news)
    {
        run.Note($"{news}");
        if (news.Kind == AppodealKinds.RewardedVideo) HearOfVideo(news);
        else HearOfInterstitial(news);
    }

    void HearOfVideo(AppodealNews news)
    {
        if (news.Event == AppodealEvent.FailedToLoad) video.Finish();
        switch (news.Event)
        {
            case AppodealEvent.Loaded: video.Finished?.Invoke(); break;
            case AppodealEvent.FailedToLoad or AppodealEvent.ShowFailed: video.Fail(AdErrors.GetErrorType(news.Text)); break;
            case AppodealEvent.Shown: video.Open(); break;
            case AppodealEvent.Closed when !news.IsWatched: video.Close(); break;
            case AppodealEvent.Closed or AppodealEvent.Finished: video.Earn(); break;
        }
    }

    void HearOfInterstitial(AppodealNews news)
    {
        switch (news.Event)
        {
            case AppodealEvent.Loaded: interstitialFinished?.Invoke(); break;
            case AppodealEvent.FailedToLoad or AppodealEvent.ShowFailed or AppodealEvent.Expired: interstitial?.Failed(AdErrors.GetErrorType(news.Text)); break;
            case AppodealEvent.Shown: interstitial?.Opened(); break;
            case AppodealEvent.Closed: interstitial?.Closed(); break;
            case AppodealEvent.Clicked: interstitial?.Earned(); break;
        }
    }
}
