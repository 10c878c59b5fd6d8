using Wemble.AdsAnalytics;
using Wemble.Events;
using Wemble.Map;
using Wemble.Meta;
using Wemble.Online;
using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Splash;

/// <summary>
/// Starts the game while the splash is shown: asks the server for the configuration, loads the map and moves the progress bar. When the
/// player taps "Play", it closes the splash.
/// </summary>
public sealed class GameLoaderManager : Component
{
    const string CinematicFinishedKey = "CinematicFinishedKey", CinematicPath = "Plindo/Scenes/Cinematic";

    // How far the progress bar is after each step.
    const float FirstPart = .67f, PicturesReady = .69f, ConfigReady = .73f, MapOpen = .76f, MapReady = .87f;

    // The bar moves by itself at the beginning and at the end. The "Play" button appears about two seconds after the start.
    const double FirstPartSeconds = .2, LastPartSeconds = 1;

    // The map fades in from black. The splash stays until the map can be seen.
    const double FadeDelay = .35, FadeSeconds = 1;

    // How long the start waits, at two moments, for the server to say whether the player has played on another computer.
    const double ShortCloudTimeout = 1, LongCloudTimeout = 6;

    readonly SplashView view;
    readonly Canvas canvas;
    readonly PopupManager splashPopups;
    readonly ServerConfigRequest configRequest;

    /// <summary>The last dialog about an update of the game. The player may have closed it.</summary>
    UpdateGamePopup? lastUpdateDialog;

    /// <summary>Hides the loaded map until the player enters it.</summary>
    Block? mapHider;

    internal GameLoaderManager(SplashView view, Canvas canvas, PopupManager splashPopups)
    {
        this.view = view;
        this.canvas = canvas;
        this.splashPopups = splashPopups;
        configRequest = new(view.Run);
    }

    protected override void Created()
    {
        StartGate.CanLoadGame = false;  // until the player has tapped "Play"
        view.PlayTapped += GoToMetaScene;
        view.SignInTapped += () => Run.Watch(SignIn(), "the sign-in");
        configRequest.Ended += OnConfigRequestEnded;
        Run.Get<DeepLinkUtility>().onDeepLinkRecived += LogDeepLink;
    }

    protected override void Destroyed()
    {
        StartGate.CanLoadGame = true;  // a developer may open the map without tapping "Play"
        configRequest.Ended -= OnConfigRequestEnded;
        Run.Get<DeepLinkUtility>().onDeepLinkRecived -= LogDeepLink;
    }

    void LogDeepLink(string link) => Run.Note($"Deep: {link}");

    protected override void Started()
    {
        ShopByTimezone.CloseShopIfNotAllowed();  // depends on the build, the time zone and the player's level
        if (StartReports.IsFirstStart) MarkMapFormatAsCurrent();  // a new player has no old map to convert
        if (Run.Get<MetaDataRepository>().SkipTutorial) StoryRehearsal.SetMetaTutorialDone();  // only in builds for testers
        view.Version = BuildInfo.GetDefault().VersionLine();
        if (Run.Get<Consent>().IsGiven) StartLoading();
        else AskForConsent();  // to the privacy policy
    }

    /// <summary>Stores that a new player's map has the current format, so that the map isn't converted.</summary>
    static void MarkMapFormatAsCurrent()
    {
        // A developer's request to replay the story is stored under the same key. Keep it.
        if (!ScenarioPrefs.IsReplayRequested) ScenarioVersionHandler.SetMetaV2NormalUser();
    }

    void AskForConsent()
    {
        var dialog = splashPopups.ShowDialog<PrivacyPolicyPopup>(PrivacyPolicyPopup.Path);
        dialog.OnAccepted += StartLoading;
        dialog.OnRejected += Run.Get<GameExit>().Quit;
    }

    void StartLoading() => Begin(LoadGame());

    IEnumerator<Wait> LoadGame()
    {
        // PERF: let the game draw its first picture before the loading begins. After three frames, it has certainly been drawn.
        yield return Wait.Frames(3);
        yield return Wait.For(LoadNewerCloudSave(ShortCloudTimeout));
        Run.Get<Music>().Of("splash").Play();
        yield return Wait.For(ShowSaveDamage());
        var download = DownloadStory();
        if (!download.IsCompleted) yield return Wait.For(download);  // waiting always takes a frame, even for a completed task
        view.ShowBar(true);
        StartReports.TrySend();
        Run.Note($"Session: {SOSessionManager.SessionKey}");

        // Builds with a log keep a stored advertisement id, because a developer may have set it.
        bool isIdSetByDeveloper = BuildInfo.GetDefault().logEnabled && ABTestRepository.HasAdvertisementId();
        if (!isIdSetByDeveloper)
        {
            var request = PlayerIdentity.RequestAdvertisementId(reportsAllFailures: false);
            if (!request.IsCompleted) yield return Wait.For(request);
        }
        configRequest.Begin();
        var festiveSplash = Run.Get<DynamicSplashContainer>();  // creates the container, which at once starts to download the festive scene
        var firstPictures = CheckCinematicSeen() ? MapPictures : CinematicPictures;
        yield return Wait.For(LoadPicturesAndConfig(Preload(firstPictures)));
        AdHandler.Initialize();
        if (CheckCinematicSeen()) yield return Wait.For(LoadMap());
        yield return Wait.For(MoveProgressBar(view.Progress, 1, LastPartSeconds));
        if (festiveSplash.CachedSprite is { } scene) yield return Wait.For(view.ShowFestiveScene(scene));
        view.ShowPlayButton();
        view.OffersSignIn = MaySignIn;
        Run.Note("The player may enter.");
    }

    /// <summary>
    /// If the player has played on another computer, takes over the progress from there and restarts the game. In the first seconds the
    /// player doesn't notice that.
    /// </summary>
    IEnumerator<Wait> LoadNewerCloudSave(double timeoutSeconds)
    {
        var cloud = MainContainer.SaveSystemManager;
        double end = Run.Clock.Real + timeoutSeconds;
        while (cloud.IsCheckingCloud && Run.Clock.Real < end) yield return Wait.Frame;
        yield return Wait.For(cloud.TryToLoadNewerGarden());
        while (Run.Get<Restart>().IsRequested) yield return Wait.Frame;  // until the game restarts
    }

    /// <summary>If the save was damaged, tells the player and waits until the dialog is closed.</summary>
    IEnumerator<Wait> ShowSaveDamage()
    {
        var prefs = Run.Get<Prefs>();
        if (prefs.Damage is not { } damage) yield break;
        var dialog = splashPopups.ShowDialog<SaveNoticePopup>(SaveNoticePopup.Path);
        dialog.ShowDamage(damage);
        while (dialog.OrNullIfGone() != null) yield return Wait.Frame;
        prefs.ForgetDamage();
    }

    async Task DownloadStory()
    {
        var progress = new DownloadProgress();
        view.ShowDownload(progress);
        try { await new SplashDownloaderController(Run, splashPopups, progress).StartDownloadProcess(); }
        catch (Exception e) { Run.Report(e, "the download of the days"); }
        view.ShowDownload(null);
        ChooseVersionOfDays();
    }

    /// <summary>
    /// Some days of the story come with the game, but the player may have downloaded newer versions of them. The game uses the downloads if
    /// they include all of these days.
    /// </summary>
    static void ChooseVersionOfDays()
    {
        var services = DependencyInjector.Instance!;
        var assets = services.GetDependency<IAssetManagementService>()!;
        assets.Initialize();
        var downloads = services.GetDependency<IAssetDownloadDeterminer>()!;
        var daysInGame = OfflineContentReferenceContainer.Current;
        bool areDownloadsComplete = downloads.CouldLoadOnlineContent(daysInGame);
        assets.ShouldLoadOnlineContent(areDownloadsComplete);  // tells it which days to use from now on
    }

    /// <summary>
    /// Finds out whether the player has seen the opening film. Players who have won the first level don't need it any more, so this stores
    /// that they have seen it.
    /// </summary>
    bool CheckCinematicSeen()
    {
        var prefs = Run.Get<Prefs>();
        if (MainContainer.MetaInventory.LastLevel > 1 && !prefs.Has(CinematicFinishedKey))
        {
            prefs.Set(CinematicFinishedKey, 1);
            prefs.Save();
        }
        return prefs.Has(CinematicFinishedKey);
    }

    IEnumerable<Picture> CinematicPictures => CinematicSlide.Pictures(Run.Get<Pictures>());
    IEnumerable<Picture> MapPictures => new[] { "town", "interface" }.SelectMany(Run.Get<Pictures>().InGroup);

    /// <summary>Loads pictures before they are needed. Simulated games rarely draw, so they load a picture when it is drawn.</summary>
    Task Preload(IEnumerable<Picture> pictures) => Run.Setup.RealTime ? Run.Get<Pictures>().Preload(pictures) : Task.CompletedTask;

    /// <summary>Waits for the pictures, the map's tables and the server's configuration, one after the other.</summary>
    IEnumerator<Wait> LoadPicturesAndConfig(Task loadingPictures)
    {
        yield return Wait.For(MoveProgressBar(0, FirstPart, FirstPartSeconds));
        yield return Wait.For(loadingPictures);

        // If this job fails, the map runs it again later and tells the player.
        var mapConfigJob = new MapConfigJob();
        mapConfigJob.StartJob();
        while (!mapConfigJob.HasEnded) yield return Wait.Frame;
        view.Progress = PicturesReady;

        while (configRequest.BlocksStart) yield return Wait.Frame;
        yield return Wait.For(LoadNewerCloudSave(LongCloudTimeout));

        // The server tells which version of the game is needed. If it hasn't answered at this start, its last answer still counts.
        TryToOpenUpdateGamePopup();
        while (lastUpdateDialog.OrNullIfGone() != null) yield return Wait.Frame;
        view.Progress = ConfigReady;
    }

    IEnumerator<Wait> LoadMap()
    {
        var load = Run.Scenes.OpenOnTop(MetaScene.Path);
        while (!load.IsDone)
        {
            // A scene is loaded at .9. Then it only has to open.
            float loadedShare = (float)Math.Min(1, load.Progress / .9);
            view.Progress = ConfigReady + (MapOpen - ConfigReady) * loadedShare;
            yield return Wait.Frame;
        }

        // PERF: an alpha of 0 at the root makes the whole map invisible, so that the game doesn't draw it behind the splash.
        mapHider = load.Root!.Add(new Block { Alpha = 0 });
        Run.Scenes.SetActive(MetaScene.Path);
        var initializer = MapServices.Current.Initializer;
        while (initializer.IsCreated && !initializer.IsInitialized)
        {
            view.Progress = MapOpen + (MapReady - MapOpen) * initializer.Percentage;
            yield return Wait.Frame;
        }
        view.Progress = MapReady;
    }

    IEnumerator<Wait> MoveProgressBar(float start, float end, double duration)
    {
        double elapsed = 0;
        while (elapsed < duration)
        {
            elapsed += Clock.Delta;
            view.Progress = start + (end - start) * (float)Math.Min(1, elapsed / duration);
            yield return Wait.Frame;
        }
        view.Progress = end;
    }

    /// <summary>Closes or replaces the dialog about an update if it no longer fits the server's answer.</summary>
    void OnConfigRequestEnded()
    {
        if (lastUpdateDialog != null && !IsStillRight(lastUpdateDialog))
        {
            if (lastUpdateDialog.OrNullIfGone() is { } openDialog) splashPopups.RemoveDialog(openDialog);
            lastUpdateDialog = null;
        }
        TryToOpenUpdateGamePopup();
    }

    static bool IsStillRight(UpdateGamePopup dialog) =>
        ForceUpdatePref.IsUpdateDue && dialog.HasSettings(ForceUpdatePref.InfoText, ForceUpdatePref.IsUpdateForce);

    /// <summary>Opens the dialog about an update if the server's last answer asked for one.</summary>
    void TryToOpenUpdateGamePopup()
    {
        if (!ForceUpdatePref.IsUpdateDue) return;
        bool hasLeftSplash = StartGate.CanLoadGame;
        bool hasSeenDialog = lastUpdateDialog != null;
        if (hasLeftSplash || hasSeenDialog) return;
        var dialog = splashPopups.ShowDialog<UpdateGamePopup>(UpdateGamePopup.Path, playWithSound: false);
        dialog.Config(ForceUpdatePref.InfoText, ForceUpdatePref.IsUpdateForce);
        lastUpdateDialog = dialog;
    }

    /// <summary>
    /// Whether the splash offers to sign in. It does so until the player wins the first level, because the settings can't be opened before
    /// that. So players who already have a garden needn't play the beginning again to load it.
    /// </summary>
    static bool MaySignIn =>
        MainContainer.MetaInventory.LastLevel == 1 && !GoogleSignInPref.IsSignedIn && SaveSystemManager.MayNewPlayerHaveCloudGarden;

    async Task SignIn()
    {
        // The dialogs of the sign-in would open on the map, where the splash covers them. So they open on the splash instead.
        var popupsOfMap = MainContainer.PopupManager;
        MainContainer.PopupManager = splashPopups;
        try { await MainContainer.SaveSystemManager.SignIn(); }
        finally
        {
            bool hasAnotherSceneOpened = MainContainer.PopupManager != splashPopups;
            if (!hasAnotherSceneOpened) MainContainer.PopupManager = popupsOfMap;
        }
        view.OffersSignIn = MaySignIn;
    }

    void GoToMetaScene() => view.HidePlayButton().OnEnd(() => Begin(EnterGame()));

    IEnumerator<Wait> EnterGame()
    {
        while (lastUpdateDialog.OrNullIfGone() != null) yield return Wait.Frame;  // it may have opened since the player tapped "Play"
        StartGate.CanLoadGame = true;  // from now on, the map may play its music and open dialogs
        Run.Get<Music>().Of("splash").Stop();

        if (mapHider != null) mapHider.Remove();  // the map appears
        else OpenCinematic();  // new players see the opening film before their map is loaded

        // The splash fades out, and is closed then.
        view.SlideLeavesOut();
        Object.Animate(() => canvas.Alpha, alpha => canvas.Alpha = (float)alpha, 0, FadeSeconds).After(FadeDelay)
            .OnEnd(() => Run.Scenes.Close(SplashScene.Path));
    }

    void OpenCinematic()
    {
        Run.Scenes.OpenOnTop(CinematicPath);
        Run.Watch(Preload(MapPictures), "the pictures of the map");
    }
}
