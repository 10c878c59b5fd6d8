namespace Wemble.AdsAnalytics;

/// <summary>
/// The adapter for Appodeal. This network knows no placements, so all placements share one video and one interstitial. Its events may come
/// on any thread.
/// </summary>
public sealed class AppodealAdvertise(Run run, IAppodealSdk sdk) : IAdvertise
{
    enum InitializationStatus { Failed = -1, NotInitializedYet = 0, Initializing = 1, Initialized = 2 }

    readonly PendingAd video = new();
    InitializationStatus status;
    Action? interstitialLoaded;
    AdCallbacks? interstitialCallbacks;

    public void Initialize()
    {
        if (status != InitializationStatus.NotInitializedYet) return;
        status = InitializationStatus.Initializing;

        // While the network starts, it may already load an interstitial. The other kinds are loaded only when the game asks for them.
        sdk.SetAutoCache(AppodealKinds.RewardedVideo | AppodealKinds.Banners, isOn: false);

        bool isTesting = BuildInfo.GetDefault().buildType == BuildType.Debug;
        sdk.Configure(userId: GeneralSettingPref.GetPublicId(), isVerbose: true, isTesting);
        var kinds = AppodealKinds.Interstitial | AppodealKinds.RewardedVideo | AppodealKinds.BannerBottom;
        sdk.Initialize(AdAccount.At(AdvertiseServices.APPODEAL).AppKey, kinds, OnStarted);
    }

    void OnStarted(IReadOnlyList<string> errors)
    {
        if (status != InitializationStatus.Initializing) return;
        if (errors.Count > 0)
        {
            foreach (string error in errors) run.Note(error);
            status = InitializationStatus.Failed;
            return;
        }
        status = InitializationStatus.Initialized;
        run.Note("[AppodealInitializer]: SuccessFull Initialization");
        sdk.SetAutoCache(AppodealKinds.RewardedVideo | AppodealKinds.Interstitial, isOn: false);  // the game says when to load adverts
        sdk.Happened += news => run.Post(() => OnEvent(news));  // the network calls back on any thread
    }

    /// <summary>Returns whether the network has started. If it hasn't, the reason is logged.</summary>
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

    public void RequestVideoAd(VideoAdType type, Action? finished)
    {
        if (!CheckForInitialization()) return;
        video.RequestFinished = finished;
        sdk.Cache(AppodealKinds.RewardedVideo);
    }

    public void RequestInterstitialAd(InterstitialAdType type, Action? finished)
    {
        if (!CheckForInitialization()) return;
        interstitialLoaded = finished;
        sdk.Cache(AppodealKinds.Interstitial);
    }

    public void ShowRewardVideoAd(VideoAdType type, AdCallbacks callbacks)
    {
        if (!CheckForInitialization()) return;
        video.SetCallbacks(callbacks);
        if (sdk.IsLoaded(AppodealKinds.RewardedVideo)) sdk.Show(AppodealKinds.RewardedVideo);
    }

    public void ShowInterstitialAd(InterstitialAdType type, AdCallbacks callbacks)
    {
        if (!CheckForInitialization()) return;
        interstitialCallbacks = callbacks;
        if (sdk.IsLoaded(AppodealKinds.Interstitial)) sdk.Show(AppodealKinds.Interstitial);
    }

    public void CancelVideoRequest(VideoAdType type)
    {
        if (CheckForInitialization()) video.RequestFinished = null;
    }

    public void CancelInterstitialRequest(InterstitialAdType type)
    {
        if (CheckForInitialization()) interstitialLoaded = null;
    }

    void OnEvent(AppodealNews news)
    {
        run.Note($"{news}");
        if (news.Kind == AppodealKinds.RewardedVideo) OnVideoEvent(news);
        else OnInterstitialEvent(news);
    }

    void OnVideoEvent(AppodealNews news)
    {
        switch (news.Event)
        {
            case AppodealEvent.Loaded:
                video.RequestFinished?.Invoke();
                break;
            case AppodealEvent.FailedToLoad:
                video.OnFailedToLoad(AdErrors.GetErrorType(news.Text));
                break;
            case AppodealEvent.ShowFailed:
                video.OnFailed(AdErrors.GetErrorType(news.Text));
                break;
            case AppodealEvent.Shown:
                video.OnOpened();
                break;
            case AppodealEvent.Closed when !news.IsWatched:
                video.OnClosed();
                break;
            case AppodealEvent.Closed or AppodealEvent.Finished:
                video.OnRewarded();  // a watched video sends both events, but OnRewarded only gives a reward for the first one
                break;
        }
    }

    void OnInterstitialEvent(AppodealNews news)
    {
        switch (news.Event)
        {
            case AppodealEvent.Loaded:
                interstitialLoaded?.Invoke();
                break;
            case AppodealEvent.FailedToLoad or AppodealEvent.ShowFailed or AppodealEvent.Expired:
                interstitialCallbacks?.Failed(AdErrors.GetErrorType(news.Text));
                break;
            case AppodealEvent.Shown:
                interstitialCallbacks?.Opened();
                break;
            case AppodealEvent.Closed:
                interstitialCallbacks?.Closed();
                break;
            case AppodealEvent.Clicked:
                interstitialCallbacks?.RewardedOrClicked();
                break;
        }
    }
}
