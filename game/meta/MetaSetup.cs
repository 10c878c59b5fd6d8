/*
 * Connects the map's scene and its dialogs to the rest of the game when a run is set up. Register
 * mostly hands over paths, builders and callbacks, which run later: when the scene is built, when
 * the map is entered, when a level is built or won, or when another feature asks for a value. The
 * loading screen is the exception: it is made at once, because it has to outlive the scenes that
 * show and hide it.
 */
using Wemble.AdsAnalytics;
using Wemble.Level;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>Registers the map's scene, its dialogs, and its callbacks in other rooms.</summary>
static class MetaSetup
{
    /// <summary>
    /// Must run before the map's scene is opened by its path. Call it once per run, since a second
    /// call would subscribe the level handlers twice.
    /// </summary>
    public static void Register(Run run)
    {
        run.Scenes.Register(MetaScene.Path, MetaScene.Build, groups: ["town", "interface"]);
        var templates = run.Get<Templates>();
        templates.Register<AccountPopup>(AccountPopup.Path);
        templates.Register<CatProfilePopup>(CatProfilePopup.Path);
        templates.Register<CreatorsPopup>(CreatorsPopup.Path);
        templates.Register<GameInfoPopup>(GameInfoPopup.Path);
        templates.Register<HelpPopup>(HelpPopup.Path);
        templates.Register<NotEnoughStarPopup>(NotEnoughStarPopup.Path);
        templates.Register<PreviewPopup>(PreviewPopup.Path);
        templates.Register<SelectionPopup>(SelectionPopup.Path);
        templates.Register<SelectLanguagePopup>(SelectLanguagePopup.Path);
        templates.Register<SettingGamePopUp>(SettingGamePopUp.Path);
        templates.Register<SettingPopup2>(SettingPopup2.Path);
        templates.Register<SettingQualityPopup>(SettingQualityPopup.Path);
        templates.Register<SupportPopup>(SupportPopup.Path);
        templates.Register<TaskInboxPopup>(TaskInboxPopup.Path);
        templates.Register<TaskManagerPopup>(TaskManagerPopup.Path);
        templates.Register<WaitForNetConnectionPopup>(WaitForNetConnectionPopup.Path);
        run.Get<InboxManager>().Opener = () => MainContainer.PopupManager.ShowDialog<TaskInboxPopup>(TaskInboxPopup.Path);

        var map = run.Get<MapSockets>();
        map.MapButtons.Add(FeaturesType.Map, () => Parts.Part("map switch", new MapSwitchActivation()));
        // MetaScene calls these halfway through building: the map's controller exists by then, but
        // the HUD and StoryFlow don't, so these callbacks can't use them. Downloaded days are thus
        // restored before StoryFlow is created.
        map.Built.Add(FeaturesType.Online, root => root.Add(new NewerGarden()));
        map.Built.Add(FeaturesType.Shop, root => root.Add(new LateGoods()));
        map.Built.Add(FeaturesType.Story, _ => TaskAndDayDataMarshal.RestoreDownloadedDays());
        // Shop isn't among the features that Entered lists, so this runs after the listed ones,
        // but still before the greetings start.
        map.Entered.Add(FeaturesType.Shop, Shop.IAPDeterminerContainer.ResumeOpenOrders);
        map.SettingsEntries.Add(FeaturesType.Online, AccountPopup.Entry);

        run.Get<CloudSockets>().Parts.Add(FeaturesType.Story, marshals => marshals.Register(new TaskAndDayDataMarshal()));
        // These settings and downloads belong to this computer, so the cloud save leaves them out.
        run.Get<CloudSockets>().ExcludeFromCloudSave("map_decomposition_orderbased", "Online_Level_Loader_*");
        run.Get<DebugSockets>().Options.Add(FeaturesType.Online, new AccountOptions());
        run.Get<AnalyticsSockets>().FirstOpenTaskId.Add(FeaturesType.Story, () => FirstOpenTask(run.Get<MetaDataRepository>())?.Id);
        run.Get<LevelScene>().Built += SkipNewTaskLessonAfterWin;
        AddLoadingScreen(run);
    }

    /// <summary>
    /// Takes the first unfinished task in the day's order: if the first two of five are finished,
    /// it is the third. Null if there is no current day or all its tasks are finished.
    /// </summary>
    static TaskModel? FirstOpenTask(MetaDataRepository story) => story.CurrentDay?.Tasks.Find(task => !story.IsTaskFinished(task));

    /// <summary>A player who has won a level needs no lesson about new tasks.</summary>
    static void SkipNewTaskLessonAfterWin(LevelParts parts) => parts.AttemptSockets.Won.Add(FeaturesType.Tutorials, () =>
    {
        // Winning a tournament level doesn't count, so the lesson can still come after it.
        if (!parts.Level.IsTournamentMode()) MetaTutorialController.NewTaskIsShowen = true;
    });

    /// <summary>
    /// Adds the loading screen, which outlives changes of the scene. Each level hides it when the board is ready.
    /// </summary>
    static void AddLoadingScreen(Run run)
    {
        using var entered = run.Enter();  // MainContainer needs a current run
        // The number is read through a callback because it changes with each level, while this
        // canvas stays the same.
        var loadingCanvas = new LoadingCanvas(nextLevel: () => CoreContainer.GameLevelController.LoadedLevelNumber);
        var loadingScreen = run.Root.Make("loading", o => MainContainer.LoadingCanvas = o.Add(loadingCanvas));
        run.Scenes.KeepAcrossScenes(loadingScreen);
        run.Get<LevelScene>().Built += parts => parts.Start.RemoveLoadingScreen = MainContainer.LoadingCanvas.HideAndWait;
    }
}
