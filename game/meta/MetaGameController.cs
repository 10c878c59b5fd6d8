using Wemble.AdsAnalytics;
using Wemble.Board;
using Wemble.Level;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>Runs the map's scene: what happens when the map opens, and how the player gets from the map into a level.</summary>
public sealed class MetaGameController : Component, IDialogScene
{
    /// <summary>The dialog for a player who has won every level.</summary>
    public const string NewLevelsPath = "popups/update-for-new-level";

    const int FirstLevelWithTaskReminder = 3, LastLevelWithTaskReminder = 4, LevelBeforeRating = 15;

    /// <summary>How long the black screen stays before it fades out, and how long the loading animation stays on top of it.</summary>
    const float BlackScreenSeconds = .1f;
    const double LoadingAnimationSeconds = .6;
    const string RatingAskedKey = "RateUs_Showed";  // SAVE: stored so that the player is asked only once

    readonly MetaStateModel state = MetaContainer.MetaStateModel;
    readonly GameLevelController levelController = CoreContainer.GameLevelController;
    bool isLevelStarting;

    public required DayController DayController { get; init; }

    public required MapLayer MapLayer { get; init; }

    public bool IsMapInitialized => MapLayer.IsBuilt;

    /// <summary>Whether the black screen over the map has faded out.</summary>
    public bool IsMapSeen { get; private set; }

    static LoadingCanvas LoadingCanvas => MainContainer.LoadingCanvas;
    static MetaPopupWrapper Greetings => MetaContainer.MetaPopupWrapper!;

    /// <summary>The number of the level that the player plays next.</summary>
    static int CurrentLevel => MainContainer.MetaInventory.LastLevel;
    int MaxLevel => Run.Get<MetaDataRepository>().MaxLevel;

    protected override void Created()
    {
        MetaContainer.MetaGameController = this;
        state.ResetToDefault();
    }

    protected override void Started() => Begin(Enter());

    IEnumerator<Wait> Enter()
    {
        state.IsStoryStarting = true;  // other features wait until the story has started
        MetaContainer.MetaHudPanel!.Hide();

        // When the game starts, the splash screen covers the map until the player may enter.
        while (!IsMapInitialized || !StartGate.CanLoadGame) yield return Wait.Frame;

        // From now on, the reports of what the player gets and spends say that it happened on the map.
        AnalyticsSourceSinkPref.ItemType = AnalyticsSourceSink.ItemTypeMainMenu;
        AnalyticsSourceSinkPref.ItemPart1 = AnalyticsSourceSink.ItemPartMainMenu;
        AnalyticsSourceSinkPref.ItemPart2 = AnalyticsSourceSink.ItemPartDefault;
        ShowMap();
        AdHandler.RequestToCache(VideoAdType.Task);
        AdHandler.RequestToCache(VideoAdType.LuckyWheel);
        if (levelController.IsReturnFromLevel) WelcomeBackFromLevel();

        var testTask = StoryRehearsal.TakeTaskForTest();
        if (testTask != null) PlayTestTask(testTask);
        else StartVisit(MetaContainer.StoryFlow!);
    }

    /// <summary>
    /// Fades out the black screen over the map. The loading animation stays on top at first, because a black screen alone would look like a
    /// crash.
    /// </summary>
    void ShowMap()
    {
        MetaContainer.MetaHudPanel!.Show();
        var greetingsLock = state.PopupWrapperLockers.Hold(this);  // no dialogs open by themselves until the map is visible

        DayController.FadeOutFromBlack(BlackScreenSeconds, finished: () =>
        {
            IsMapSeen = true;
            greetingsLock.Dispose();
        });
        Object.Later(LoadingAnimationSeconds, HideLoadingAnimation);
    }

    void WelcomeBackFromLevel()
    {
        levelController.IsReturnFromLevel = false;
        bool needsTaskReminder = CurrentLevel is >= FirstLevelWithTaskReminder and <= LastLevelWithTaskReminder;
        if (needsTaskReminder) MetaPopupWrapper.RequestToShowPopup(PopupName.TaskManagerPopup);
        AskForRatingOnce();
        Run.Get<MapSockets>().BackFromLevel.CallAll();
    }

    void AskForRatingOnce()
    {
        if (CurrentLevel <= LevelBeforeRating || Stored.Has(RatingAskedKey)) return;
        MetaPopupWrapper.RequestToShowPopup(PopupName.RateUs);
        Stored.Set(RatingAskedKey, true);
    }

    /// <summary>Plays a task that a developer has chosen, without greetings and without the rest of the story.</summary>
    void PlayTestTask(TaskModel task)
    {
        Run.Get<TaskStates>().LoadDataToRepo();
        RunScenarioTask(task);
        state.IsStoryStarting = false;
    }

    void StartVisit(StoryFlow story)
    {
        story.FixNewTasks();  // opens due tasks first, because the features then check how far the story has come
        Run.Get<MapSockets>().Entered.CallAll();
        Greetings.ShowPopupWithPriorites();
        story.StartGameScenaro();
        MetaContainer.MapCameraController!.ChillyMoveCamera();  // updates everything that reacts to a moved camera
    }

    public void ShowPopupTaskManager() => StoryFlow.ShowPopupTaskManager();

    public void RunScenarioTask(TaskModel task, int startWithThisStep = 0, Action? onFinished = null, bool isPreviewMode = false) =>
        MetaContainer.ScenarioPlayer!.Play(task, startWithThisStep, onFinished, isPreviewMode);

    public void ShowLoadingAnimation() => LoadingCanvas.ShowItemWithAnimation();
    public void HideLoadingAnimation() => LoadingCanvas.HideItemWithAnimation();

    /// <summary>Hides the loading animation at once.</summary>
    public void HideFull() => LoadingCanvas.DeactiveItems();

    /// <summary>
    /// Opens the start dialog of the player's next level. The play button calls this, and so does every dialog that sends the player on
    /// to a level.
    /// </summary>
    public void CloseAllDialogAndShowLevelStart(bool isFromTutorial = false)
    {
        var popups = MainContainer.PopupManager;
        popups.RemoveAllDialogs();
        if (CurrentLevel > MaxLevel)
        {
            popups.ShowDialog<BasePopup>(NewLevelsPath);
            return;
        }
        var downloader = Object.Find<OnlineLevelLoaderLogic>();
        if (downloader != null && downloader.CheckIfTheLevelNeedsToBeForceDownload()) WaitForDownload(downloader, isFromTutorial);
        else ShowLevelStart(isFromTutorial);
    }

    void WaitForDownload(OnlineLevelLoaderLogic downloader, bool isFromTutorial)
    {
        var dialog = MainContainer.PopupManager.ShowDialog<WaitForNetConnectionPopup>(WaitForNetConnectionPopup.Path);
        dialog.SetConfig(downloader, () =>
        {
            MainContainer.PopupManager.RemoveAllDialogs();
            ShowLevelStart(isFromTutorial);
        });
    }

    void ShowLevelStart(bool isFromTutorial)
    {
        bool isPlayable = Run.Get<LevelSource>().Find(CurrentLevel) != null;
        if (!isPlayable)
        {
            MainContainer.PopupManager.ShowDialog<ComingSoonPopup>(ComingSoonPopup.Path);
            return;
        }
        var panel = MainContainer.PopupManager.ShowDialog<LevelStartPanelManager>(LevelStartPanelManager.Path);
        panel.IsFromTutorial = isFromTutorial;
        panel.OnPlay = LoadLevelScene;
        panel.SetCurrentLevel(CurrentLevel);
    }

    /// <summary>Called when the player has chosen the boosters and taps Play. A second tap has no effect.</summary>
    public void LoadLevelScene(LevelModel level, IReadOnlySet<ItemType> boosters)
    {
        if (isLevelStarting) return;
        isLevelStarting = true;
        levelController.SetChosenBoosters(boosters);
        levelController.IsLoadFromMeta = true;
        levelController.LoadedLevelNumber = level.levelNumber;
        Begin(LoadLevelSceneAsync());
    }

    IEnumerator<Wait> LoadLevelSceneAsync()
    {
        yield return Wait.Seconds(.2);  // meanwhile, the level's start dialog disappears
        LoadingCanvas.ShowItemWithAnimation(withHint: true);
        yield return Wait.Seconds(.2);  // meanwhile, the loading screen begins to fade in
        PlindoMusic.StopMusicMeta();
        yield return Wait.Until(LoadingCanvas.IsAnimationReady);
        Run.Scenes.Open(LevelScene.Path);
    }

    bool IDialogScene.IsBackKeyLocked => state.EscapeLocker || isLevelStarting || !StartGate.CanLoadGame;
    bool IDialogScene.IsCoinCounterVisible => MetaContainer.MetaHudPanel is { IsInView: true };
    void IDialogScene.OnDialogOpenedOrClosed(bool hasOpened) => state.IsMetaShowingPopup = hasOpened;
    void IDialogScene.OnPopupQueueEmpty() => state.IsMetaPopupWrapperDone = true;
    void IDialogScene.OnBackKeyWithoutDialog() => MainContainer.PopupManager.ShowDialog<QuitGamePopup>(QuitGamePopup.Path);
}
