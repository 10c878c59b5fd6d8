using Wemble.AdsAnalytics;
using Wemble.Events;
using Wemble.Map;
using Wemble.Meta;
using Wemble.Online;
using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Splash;

/// <summary>
/// Brings the game up behind the splash: it asks the server for the configuration, loads the map, moves the bar, and lets the
/// player in.
/// </summary>
public sealed class GameLoaderManager : Component
{
    const string CinematicFinishedKey = "CinematicFinishedKey", CinematicPath = "Plindo/Scenes/Cinematic";

    // Shares of the bar: what is ready when it gets there.
    const float FirstWay = .67f, PicturesReady = .69f, ConfigReady = .73f, MapOpen = .76f, MapReady = .87f;

    // The bar keeps moving while pictures are read; a desktop player sees the button about two seconds after the start.
    const double FirstWaySeconds = .2, LastWaySeconds = 1;

    // The map begins in the dark: the splash stays until that lifts.
    const double FadeAfter = .35, FadeSeconds = 1;

    // A server that is slow to say whether it has a newer garden holds the start for as long.
    const double ShortPatienceSeconds = 1, LongPatienceSeconds = 6;

    readonly SplashView view;
    readonly Canvas canvas;
    readonly PopupManager popups;
    readonly ServerConfigRequest request;
    UpdateGamePopup? updateDialog;
    Block? mapCover;

    internal GameLoaderManager(SplashView view, Canvas canvas, PopupManager popups)
    {
        this.view = view;
        this.canvas = canvas;
        this.popups = popups;
        request = new(view.Run);
    }

    protected override void Created()
    {
        StartGate.CanLoadGame = false;
        view.PlayTapped += GoToMetaScene;
        view.SignInTapped += () => Run.Watch(SignIn(), "the sign-in");
        request.Ended += HeedAnswer;
        Run.Get<DeepLinkUtility>().onDeepLinkRecived += NoteLink;
    }

    protected override void Destroyed()
    {
        request.Ended -= HeedAnswer;
        Run.Get<DeepLinkUtility>().onDeepLinkRecived -= NoteLink;
    }

    void NoteLink(string link) => Run.Note($"Deep: {link}");

    protected override void Started()
    {
        StoreByTimezone.Apply();
        if (StartReports.IsFirstStart && !ScenarioPrefs.IsReplayRequested) ScenarioVersionHandler.SetMetaV2NormalUser();
        if (Run.Get<MetaDataRepository>().SkipTutorial) StoryRehearsal.SetMetaTutorialDone();
        view.Version = $"v{BuildInfo.GetDefault().versionName}";  // what else support may ask for stands in the settings
        if (Run.Get<Consent>().IsGiven) Accepted();
        else AskForConsent();
    }

    void AskForConsent()
    {
        var question = popups.ShowDialog<PrivacyPolicyPopup>(PrivacyPolicyPopup.Path);
        question.OnAccepted += Accepted;
        question.OnRejected += Run.Get<GameExit>().Quit;
    }

    void Accepted() => Begin(LoadMetaScene());

    IEnumerator<Wait> LoadMetaScene()
    {
        // PERF: the player sees the first picture, without the bar, before the work begins. It is drawn at the end of the second frame.
        yield return Wait.Frames(3);
        yield return Wait.For(TakeNewerGarden(ShortPatienceSeconds));
        Run.Get<Music>().Of("splash").Play();
        yield return Wait.For(TellOfDamage());
        if (Download() is { IsCompleted: false } days) yield return Wait.For(days);
        view.ShowBar(true);
        StartReports.TrySend();
        Run.Note($"Session: {SOSessionManager.SessionKey}");
        bool needsIdentity = !BuildInfo.GetDefault().logEnabled || !ABTestRepository.HasAdvertisementId();
        if (needsIdentity && PlayerIdentity.Ask() is { IsCompleted: false } identity) yield return Wait.For(identity);
        request.Begin();
        var festive = Run.Get<DynamicSplashContainer>();
        yield return Wait.For(ShowPercentageStep0(Read(IsCinematicSeen() ? PicturesOfTheMap : PicturesOfTheOpening)));
        AdHandler.Initialize();
        if (IsCinematicSeen()) yield return Wait.For(LoadMap());
        yield return Wait.For(ShowPercentageContinuous(view.Progress, 1, LastWaySeconds));
        // The button rises meanwhile: a festive start is no slower.
        if (festive.CachedSprite is { } scene) view.DressUp(scene);
        view.ShowPlayButton();
        view.OffersSignIn = MaySignIn;
        Run.Note("The player may enter.");
    }

    /// <summary>
    /// What the player has played at another computer. The game then begins anew: before the bar and the tune have begun nobody sees or hears it.
    /// </summary>
    IEnumerator<Wait> TakeNewerGarden(double patience)
    {
        var cloud = MainContainer.SaveSystemManager;
        for (double end = Run.Clock.Real + patience; cloud.IsStillAsking && Run.Clock.Real < end;) yield return Wait.Frame;
        yield return Wait.For(cloud.TryToTakeNewer());
        while (Run.Get<Restart>().IsAsked) yield return Wait.Frame;
    }

    async Task Download()
    {
        var progress = new DownloadProgress();
        view.ShowDownload(progress);
        try { await new SplashDownloaderController(Run, popups, progress).StartDownloadProcess(); }
        catch (Exception e) { Run.Report(e, "the download of the days"); }
        view.ShowDownload(null);
        var services = DependencyInjector.Instance!;
        var assets = services.GetDependency<IAssetManagementService>()!;
        assets.Initialize();
        assets.ShouldLoadOnlineContent(services.GetDependency<IAssetDownloadDeterminer>()!.CouldLoadOnlineContent(OfflineContentReferenceContainer.Current));
    }

    IEnumerator<Wait> TellOfDamage()
    {
        var prefs = Run.Get<Prefs>();
        if (prefs.Damage is not { } damage) yield break;
        var notice = popups.ShowDialog<SaveNoticePopup>(SaveNoticePopup.Path);
        notice.Say(damage);
        while (notice.OrNullIfGone() != null) yield return Wait.Frame;
        prefs.DamageWasTold();
    }

    IEnumerable<Picture> PicturesOfTheOpening => CinematicSlide.Pictures(Run.Get<Pictures>());
    IEnumerable<Picture> PicturesOfTheMap => new[] { "town", "interface" }.SelectMany(Run.Get<Pictures>().InGroup);

    /// <summary>Or they would be read while they come into view. A simulated game draws only when it is asked to.</summary>
    Task Read(IEnumerable<Picture> pictures) => Run.Setup.RealTime ? Run.Get<Pictures>().Preload(pictures) : Task.CompletedTask;

    IEnumerator<Wait> ShowPercentageStep0(Task pictures)
    {
        yield return Wait.For(ShowPercentageContinuous(0, FirstWay, FirstWaySeconds));
        yield return Wait.For(pictures);
        // Should it fail, the map tries again and tells the player.
        var tables = new MapConfigJob();
        tables.StartJob();
        while (!tables.HasEnded) yield return Wait.Frame;
        view.Progress = PicturesReady;
        while (request.HoldsStart) yield return Wait.Frame;
        yield return Wait.For(TakeNewerGarden(LongPatienceSeconds));
        TryToOpenUpdateGamePopup();  // a server that hangs is no way past a stored update
        while (updateDialog.OrNullIfGone() != null) yield return Wait.Frame;
        view.Progress = ConfigReady;
    }

    /// <summary>Whoever is past the first level has no need of the opening.</summary>
    bool IsCinematicSeen()
    {
        var prefs = Run.Get<Prefs>();
        if (MainContainer.MetaInventory.LastLevel > 1 && !prefs.Has(CinematicFinishedKey))
        {
            prefs.Set(CinematicFinishedKey, 1);
            prefs.Save();
        }
        return prefs.Has(CinematicFinishedKey);
    }

    IEnumerator<Wait> LoadMap()
    {
        var load = Run.Scenes.OpenOnTop(MetaScene.Path);
        while (!load.IsDone)
        {
            view.Progress = ConfigReady + (MapOpen - ConfigReady) * (float)Math.Min(1, load.Progress / .9);
            yield return Wait.Frame;
        }
        // Drawing what nobody sees would cost as much as the splash itself.
        mapCover = load.Root!.Add(new Block { Alpha = 0 });
        Run.Scenes.SetActive(MetaScene.Path);
        for (var build = MapServices.Current.Initializer; build.IsCreated && !build.IsInitialized;)
        {
            view.Progress = MapOpen + (MapReady - MapOpen) * build.Percentage;
            yield return Wait.Frame;
        }
        view.Progress = MapReady;
    }

    IEnumerator<Wait> ShowPercentageContinuous(float start, float end, double duration)
    {
        for (double t = 0; t < duration;)
        {
            t += Clock.Delta;
            view.Progress = start + (end - start) * (float)Math.Min(1, t / duration);
            yield return Wait.Frame;
        }
        view.Progress = end;
    }

    /// <summary>A late one may withdraw the update that bars the way, or force one that the player has put off.</summary>
    void HeedAnswer()
    {
        if (updateDialog != null && !(ForceUpdatePref.IsDue && updateDialog.Says(ForceUpdatePref.InfoText, ForceUpdatePref.IsUpdateForce)))
        {
            if (updateDialog.OrNullIfGone() is { } open) popups.RemoveDialog(open);
            updateDialog = null;
        }
        TryToOpenUpdateGamePopup();
    }

    /// <summary>Also for what an earlier start was told; the same once a start.</summary>
    void TryToOpenUpdateGamePopup()
    {
        if (!ForceUpdatePref.IsDue || StartGate.CanLoadGame || updateDialog != null) return;
        var dialog = popups.ShowDialog<UpdateGamePopup>(UpdateGamePopup.Path, playWithSound: false);
        dialog.Config(ForceUpdatePref.InfoText, ForceUpdatePref.IsUpdateForce);
        updateDialog = dialog;
    }

    /// <summary>On the map the settings are out of reach until the first level is won. Whoever has a garden shouldn't have to begin another.</summary>
    static bool MaySignIn => MainContainer.MetaInventory.LastLevel == 1 && !GoogleSignInPref.IsSignedIn && SaveSystemManager.IsGardenLikelyThere;

    async Task SignIn()
    {
        // The map that has opened behind this screen has put its own dialogs, still unseen, in place of these.
        var behind = MainContainer.PopupManager;
        MainContainer.PopupManager = popups;
        try { await MainContainer.SaveSystemManager.SignIn(); }
        finally { if (MainContainer.PopupManager == popups) MainContainer.PopupManager = behind; }
        view.OffersSignIn = MaySignIn;
    }

    void GoToMetaScene() => view.HidePlayButton().OnEnd(() => Begin(LetIn()));

    IEnumerator<Wait> LetIn()
    {
        while (updateDialog.OrNullIfGone() != null) yield return Wait.Frame;  // it may have come while the button went
        StartGate.CanLoadGame = true;
        Run.Get<Music>().Of("splash").Stop();
        if (mapCover == null) OpenCinematic();
        else mapCover.Remove();
        view.GiveWay();
        Object.Value(() => canvas.Alpha, v => canvas.Alpha = (float)v, 0, FadeSeconds).After(FadeAfter)
            .OnEnd(() => Run.Scenes.Close(SplashScene.Path));
    }

    void OpenCinematic()
    {
        Run.Scenes.OpenOnTop(CinematicPath);
        Run.Watch(Read(PicturesOfTheMap), "the pictures of the map");
    }
}
