using Wemble.AdsAnalytics;
using Wemble.Board;
using Wemble.Level;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>The map's life: what happens when it opens, and the way from here into a level.</summary>
public sealed class MetaGameController : Component, IDialogScene
{
    /// <summary>The dialog for who has won every level.</summary>
    public const string NewLevelsPath = "popups/update-for-new-level";

    const int FirstLevelWithTasks = 3, LastLevelWithTaskReminder = 4, LevelBeforeRating = 15;
    // The dark begins to lift 0.2 seconds after its rest, and is thin by then.
    const float DarkRests = .1f;
    const double LeavesGoAfter = .6;
    const string RatingAskedKey = "RateUs_Showed";  // SAVE: asked for once in the life of a garden

    readonly MetaStateModel state = MetaContainer.MetaStateModel;
    readonly GameLevelController next = CoreContainer.GameLevelController;
    bool isLevelStarting;

    public required DayController DayController { get; init; }

    public required MapLayer Layer { get; init; }

    public bool IsMapInitialized => Layer.IsBuilt;

    /// <summary>The map has come out of the dark.</summary>
    public bool IsMapSeen { get; private set; }

    static LoadingCanvas LoadingCanvas => MainContainer.LoadingCanvas;
    static MetaPopupWrapper Greetings => MetaContainer.MetaPopupWrapper!;
    static int LastLevel => MainContainer.MetaInventory.LastLevel;
    int MaxLevel => Run.Get<MetaDataRepository>().MaxLevel;

    protected override void Created()
    {
        MetaContainer.MetaGameController = this;
        state.ResetToDefault();
    }

    protected override void Started() => Begin(Enter());

    /// <summary>When the game opens, the map waits behind the splash until the player is let in.</summary>
    IEnumerator<Wait> Enter()
    {
        state.ShouldScenarioPlayTask = true;
        MetaContainer.MetaHudPanel!.Hide();
        while (!IsMapInitialized || !StartGate.CanLoadGame) yield return Wait.Frame;
        AnalyticsSourceSinkPref.ItemType = AnalyticsSourceSink.ItemTypeMainMenu;
        AnalyticsSourceSinkPref.ItemPart1 = AnalyticsSourceSink.ItemPartMainMenu;
        AnalyticsSourceSinkPref.ItemPart2 = AnalyticsSourceSink.ItemPartDefault;
        ShowMap();
        AdHandler.RequestToCache(VideoAdType.Task);
        AdHandler.RequestToCache(VideoAdType.LuckyWheel);
        if (next.IsReturnFromLevel) WelcomeBackFromLevel();
        if (StoryRehearsal.TakeTaskForTest() is { } test) PlayTest(test);
        else CheckAndBegin(MetaContainer.StoryFlow!);
    }

    void PlayTest(TaskModel task)
    {
        Run.Get<TaskStates>().LoadDataToRepo();
        RunScenarioTask(task);
        state.ShouldScenarioPlayTask = false;
    }

    void CheckAndBegin(StoryFlow story)
    {
        story.FixNewTasks();
        Run.Get<MapSockets>().Entered.Tell();
        Greetings.ShowPopupWithPriorites();
        story.StartGameScenaro();
        MetaContainer.MapCameraController!.ChillyMoveCamera();
    }

    /// <summary>Out of the dark. The leaves of the way here hide it until it lifts: a black screen looks like a crash.</summary>
    void ShowMap()
    {
        MetaContainer.MetaHudPanel!.Show();
        var greetingsWait = state.PopupWrapperLockers.Hold(this);
        DayController.ShowWithConfig("", DarkRests, delay: 0, fadeIn: false, disableFadeOut: false, finished: () =>
        {
            IsMapSeen = true;
            greetingsWait.Dispose();
        });
        Object.Later(LeavesGoAfter, HideLoadingAnimation);
    }

    void WelcomeBackFromLevel()
    {
        next.IsReturnFromLevel = false;
        if (LastLevel is >= FirstLevelWithTasks and <= LastLevelWithTaskReminder) MetaPopupWrapper.RequestToShowPopup(PopupName.TaskManagerPopup);
        AskForRatingOnce();
        Run.Get<MapSockets>().BackFromLevel.Tell();
    }

    void AskForRatingOnce()
    {
        if (LastLevel <= LevelBeforeRating || Stored.Has(RatingAskedKey)) return;
        MetaPopupWrapper.RequestToShowPopup(PopupName.RateUs);
        Stored.Set(RatingAskedKey, true);
    }

    public void ShowPopupTaskManager() => StoryFlow.ShowPopupTaskManager();

    public void RunScenarioTask(TaskModel task, int startWithThisStep = 0, Action? onFinished = null, bool isPreviewMode = false) =>
        MetaContainer.ScenarioPlayer!.Play(task, startWithThisStep, onFinished, isPreviewMode);

    public void ShowLoadingAnimation() => LoadingCanvas.ShowItemWithAnimation();
    public void HideLoadingAnimation() => LoadingCanvas.HideItemWithAnimation();
    public void HideFull() => LoadingCanvas.DeactiveItems();

    /// <summary>The play button and all dialogs that send the player on to the next level.</summary>
    public void CloseAllDialogAndShowLevelStart(bool isFromTutorial = false)
    {
        var popups = MainContainer.PopupManager;
        popups.RemoveAllDialogs();
        if (LastLevel > MaxLevel) popups.ShowDialog<BasePopup>(NewLevelsPath);
        else if (Object.Find<OnlineLevelLoaderLogic>() is { } levels && levels.CheckIfTheLevelNeedsToBeForceDownload()) WaitForLevel(levels, isFromTutorial);
        else ShowLevelStart(isFromTutorial);
    }

    void WaitForLevel(OnlineLevelLoaderLogic levels, bool isFromTutorial) =>
        MainContainer.PopupManager.ShowDialog<WaitForNetConnectionPopup>(WaitForNetConnectionPopup.Path).SetConfig(levels, () =>
        {
            MainContainer.PopupManager.RemoveAllDialogs();
            ShowLevelStart(isFromTutorial);
        });

    void ShowLevelStart(bool isFromTutorial)
    {
        if (Run.Get<LevelSource>().Find(LastLevel) == null)
        {
            MainContainer.PopupManager.ShowDialog<ComingSoonPopup>(ComingSoonPopup.Path);
            return;
        }
        var panel = MainContainer.PopupManager.ShowDialog<LevelStartPanelManager>(LevelStartPanelManager.Path);
        panel.IsFromTutorial = isFromTutorial;
        panel.OnPlay = LoadLevelScene;
        panel.SetCurrentLevel(LastLevel);
    }

    /// <summary>The player has chosen their boosters: into the level. A second tap changes nothing.</summary>
    public void LoadLevelScene(LevelModel level, IReadOnlySet<ItemType> boosters)
    {
        if (isLevelStarting) return;
        isLevelStarting = true;
        next.SetChosenBoosters(boosters);
        (next.IsLoadFromMeta, next.LoadedLevelNumber) = (true, level.levelNumber);
        Begin(LoadLevelSceneAsync());
    }

    IEnumerator<Wait> LoadLevelSceneAsync()
    {
        yield return Wait.Seconds(.2);
        LoadingCanvas.ShowItemWithAnimation(withHint: true);
        yield return Wait.Seconds(.2);
        PlindoMusic.StopMusicMeta();
        yield return Wait.Until(LoadingCanvas.IsAnimationReady);
        Run.Scenes.Open(LevelScene.Path);
    }

    bool IDialogScene.IsBackKeyLocked => state.EscapeLocker || isLevelStarting || !StartGate.CanLoadGame;
    bool IDialogScene.IsShowingPopup { set => state.IsMetaShowingPopup = value; }
    bool IDialogScene.IsCoinCounterVisible => MetaContainer.MetaHudPanel is { IsInView: true };
    void IDialogScene.OnPopupQueueEmpty() => state.IsMetaPopupWrapperDone = true;
    void IDialogScene.BackKeyWithoutDialog() => MainContainer.PopupManager.ShowDialog<QuitGamePopup>(QuitGamePopup.Path);
}
