using System.Numerics;
using Wemble.Map;

namespace Wemble.Meta;

/// <summary>
/// Plays the story's tasks and the scenes of features, one after the other. Each of them is a <see cref="TaskModel"/>. After each step the
/// state of the town and the step's index are saved together, so the task can continue there if the game is closed.
/// </summary>
public sealed class ScenarioPlayer : Component
{
    /// <summary>If a task continues after a restart, the camera has at least this size, so it isn't too close to the town.</summary>
    const float MinCameraSizeOnResume = 3.6f;
    const double SecondsUntilCurtainIsThin = 1.1;

    // SAVE: don't change this key.
    internal const string TaskIdForSupportKey = "Last_Task_ID_Support";

    /// <summary>The task that is playing, and behind it those that wait for their turn.</summary>
    readonly Queue<Request> requests = new();

    /// <summary>The steps of the current task that have begun, including the one that is playing.</summary>
    readonly List<StoryStep> begunSteps = [];
    readonly MetaStateModel state = MetaContainer.MetaStateModel;
    SkipState skipState;

    sealed record Request(TaskModel Task, int FirstStep, Action? Finished, bool IsPreviewMode, bool IsResumed);

    /// <summary>How far the skip is that <see cref="SkipAll"/> has begun.</summary>
    enum SkipState { None, CurtainFalls, BehindCurtain }

    /// <summary>Raised when a task begins. What the listeners store is saved together with the begun task.</summary>
    public event Action<TaskModel> Begun = _ => { };

    /// <summary>
    /// Raised when the last step of a task has ended. What the listeners store is saved together with that step. They must not show
    /// anything yet.
    /// </summary>
    public event Action<TaskModel> LastStepEnded = _ => { };

    /// <summary>
    /// Raised when the player can use the map again after a task, and no dialog is open. Until all listeners have returned, the map counts
    /// as busy.
    /// </summary>
    public event Action<TaskModel> Ended = _ => { };

    /// <summary>The task that is playing. Null between two tasks.</summary>
    public TaskModel? Playing { get; private set; }

    /// <summary>The index of the step that is playing, from 0.</summary>
    public int StepIndex { get; private set; }
    public Step? CurrentStep => Playing == null ? null : LastBegunStep?.Step;

    /// <summary>Whether any task plays or waits for its turn.</summary>
    public bool IsBusy { get; private set; }

    public bool CanSkip => Playing != null && skipState == SkipState.None && LastBegunStep is { CanBeSkipped: true };

    /// <summary>Whether no dialog is open and no preview is playing.</summary>
    bool CanPlayerUseMap => !state.IsMetaShowingPopup && !MetaContainer.PreviewFeatureModel!.IsPreviewOpen;

    StoryStep? LastBegunStep => begunSteps is [.., var last] ? last : null;
    ResumeRecord ResumeRecord => Run.Get<ResumeRecord>();
    MetaDataRepository Progress => Run.Get<MetaDataRepository>();
    static SceneScenery Scenery => MetaContainer.Scenery!;
    static MapServices Map => MapServices.Current;
    static MapCameraController Camera => MetaContainer.MapCameraController!;

    protected override void Created() => MetaContainer.ScenarioPlayer = this;

    protected override void Started() => Scenery.Dialogue.SetSkip(() => CanSkip, SkipAll);

    /// <summary>Plays a task, or adds it to the queue if another one is playing. From this call on the map counts as busy.</summary>
    /// <param name="isPreviewMode">For developers: the task needs no input and plays as <see cref="TaskPreviewModel"/> says.</param>
    public void Play(TaskModel task, int startStep = 0, Action? finished = null, bool isPreviewMode = false) =>
        Enqueue(new(task, startStep, finished, isPreviewMode, IsResumed: false));

    /// <summary>Whether the task plays or waits for its turn.</summary>
    public bool IsRequested(int taskId) => requests.Any(request => request.Task.Id == taskId);

    /// <summary>
    /// The task that was interrupted because the game was closed, if it has to continue: a task of the current day, or a scene that gives
    /// the player a prize.
    /// </summary>
    public TaskModel? InterruptedTask
    {
        get
        {
            if (!ResumeRecord.HasUnfinishedTask || IsBusy) return null;
            var taskOfDay = Progress.CurrentDay?.FindTaskWithId(ResumeRecord.UnfinishedTaskId);
            if (taskOfDay != null) return taskOfDay;
            var scene = Run.Get<StoryBook>().Scene(ResumeRecord.UnfinishedTaskId);
            return scene != null && scene.AllSteps.Any(GivesPrize) ? scene : null;
        }
    }

    static bool GivesPrize(Step step) => step.HasClaimInfo || step.StaticItemConfigs.Exists(change => change.MapItemConfig != null);

    /// <summary>Continues the <see cref="InterruptedTask"/>. It begins with the last finished step.</summary>
    public void Resume(TaskModel task) =>
        Enqueue(new(task, ResumeRecord.LastStepDone, Finished: null, IsPreviewMode: false, IsResumed: true));

    void Enqueue(Request request)
    {
        requests.Enqueue(request);
        if (IsBusy) return;
        state.IsMetaRunningTask = true;
        IsBusy = true;
        Begin(PlayRequests());
    }

    IEnumerator<Wait> PlayRequests()
    {
        // Wait until the map is built and no preview is open. A preview can move the camera and open another map, so wait until this is
        // undone, too.
        while (!Map.Initializer.IsInitialized || MetaContainer.PreviewFeatureModel!.IsPreviewOpen) yield return Wait.Frame;
        yield return Wait.For(MetaContainer.TaskRunLogic!.FinishReturning());
        while (requests.TryPeek(out var request))
        {
            yield return Wait.For(ScenarioTask(request));
            requests.Dequeue();  // only now, because the task that is playing also counts as requested
        }
        state.IsMetaRunningTask = false;
        IsBusy = false;
    }

    /// <summary>Plays one task from its first step to its end.</summary>
    IEnumerator<Wait> ScenarioTask(Request request)
    {
        var task = request.Task;
        var steps = Progress.StepsToPlay(task);
        var loadingPictures = Scenery.LoadPictures(steps);
        OpenScene(request);
        if (!loadingPictures.IsCompleted) yield return Wait.For(loadingPictures);
        if (request.IsResumed)
        {
            var earlierSteps = steps[..Math.Min(request.FirstStep, steps.Count)];
            yield return Wait.For(RestoreScenery(earlierSteps));
        }
        SaveResumePoint(request.FirstStep);
        yield return Wait.For(PlaySteps(steps, request.FirstStep, request.IsPreviewMode ? Run.Get<TaskPreviewModel>() : null));
        EndTask(task);
        while (MetaContainer.MapSwitchLoader is { IsSwitching: true }) yield return Wait.Frame;
        CloseScene();
        yield return Wait.EndOfFrame;  // the closed scene is drawn first, because Finished often opens a dialog
        request.Finished?.Invoke();

        // The listeners of Ended continue the story, so wait until the player has closed all dialogs.
        while (!CanPlayerUseMap) yield return Wait.Frame;
        if (!request.IsPreviewMode) SceneReports.SendTutorialEvents(task);
        Ended(task);
    }

    void OpenScene(Request request)
    {
        // The scene can play in an area that isn't loaded yet.
        List<string> areas = Progress.CurrentOrLastDay()?.AreaEntities ?? [];
        foreach (string area in areas) Map.Decomposition.DecomposeMainEntityToItsSubEntities(area);  // begins to load the area

        SceneScenery.LockMap();
        MetaContainer.WonderingAnimationHandler?.UndoWonderingForAllEntities();  // puts the animals back in their original places
        Playing = request.Task;
        StepIndex = request.FirstStep;
        MapItemPrefs.ForgetLastSavedState();  // it was saved before this scene
        ResumeRecord.TaskStarted(request.Task.Id);
        ResumeRecord.SetLastStepIndex(request.FirstStep);
        Begun(request.Task);
    }

    /// <summary>
    /// When a task continues after a restart, restores what the earlier steps had set up and what isn't saved with the town: the shown map,
    /// the camera, and the close-up.
    /// </summary>
    IEnumerator<Wait> RestoreScenery(List<Step> earlierSteps)
    {
        int lastMapSwitch = earlierSteps.FindLastIndex(step => step.MapSwitch);
        var switchStep = lastMapSwitch < 0 ? null : new StoryStep(earlierSteps[lastMapSwitch], this, autoPlay: null);
        if (switchStep is { NeedsOtherMap: true })
        {
            yield return Wait.For(switchStep.GoToItsMap());
            // The change of the map has hidden some characters, so this step and the later ones are applied again.
            earlierSteps[lastMapSwitch..].ForEach(TownChanges.ApplyToElements);
        }
        Camera.SetSize(Math.Max(ResumeRecord.CameraSize, MinCameraSizeOnResume));
        if (ResumeRecord.CameraPosition != Vector3.Zero) Camera.SetPosition(ResumeRecord.CameraPosition);  // zero: none is stored

        // Each step with hasCutSceneImage shows a close-up or fades it out. If the last of these steps showed one, show it again.
        var lastCloseUp = earlierSteps.FindLast(step => step.hasCutSceneImage);
        if (lastCloseUp is { hasCutSceneFadeOut: false })
            Scenery.CloseUp.ConfigCutSceneImage(lastCloseUp.cutSceneImage, lastCloseUp.hasCutSceneFadeIn, lastCloseUp.hasCutSceneZoomIn);
    }

    /// <summary>
    /// Plays the steps one after the other. If the player skips the scene, a black curtain falls, and the remaining steps change the town
    /// behind it without being played. A step that asks the player for something ends the skip.
    /// </summary>
    IEnumerator<Wait> PlaySteps(List<Step> steps, int firstStep, TaskPreviewModel? autoPlay)
    {
        for (StepIndex = firstStep; StepIndex < steps.Count; StepIndex++)
        {
            var step = new StoryStep(steps[StepIndex], this, autoPlay);
            if (skipState == SkipState.BehindCurtain && step.AsksPlayer)
            {
                EndSkip();
                yield return Wait.Seconds(SecondsUntilCurtainIsThin);
            }
            begunSteps.Add(step);
            yield return Wait.For(skipState == SkipState.BehindCurtain ? SkipStep(step) : PlayStep(step));
            SaveStep(step.Step);
        }
        if (skipState == SkipState.BehindCurtain) EndSkip();
    }

    /// <summary>
    /// Plays a step to its end. If the player skips the scene meanwhile, a black curtain falls, and the step then jumps to its end behind
    /// the curtain.
    /// </summary>
    IEnumerator<Wait> PlayStep(StoryStep step)
    {
        step.Start();
        yield return Wait.Until(() => skipState == SkipState.BehindCurtain || (skipState == SkipState.None && step.IsOver));
        if (skipState == SkipState.BehindCurtain) step.JumpToEnd();
    }

    /// <summary>Changes the town as if the step had been played.</summary>
    static IEnumerator<Wait> SkipStep(StoryStep step)
    {
        yield return Wait.For(step.GoToItsMap());  // some steps play on another map
        step.JumpToEnd();
    }

    /// <summary>Saves the step's index, the elements of the map that it has changed, and the elements that depend on them.</summary>
    void SaveStep(Step step)
    {
        var groups = Map.Config<InterdependentConfigsRepository>();
        foreach (string element in TownChanges.ChangedElements(step).SelectMany(groups.GroupOf).Distinct()) Map.Database.SaveNow(element);
        SaveResumePoint(StepIndex);
    }

    void SaveResumePoint(int stepIndex)
    {
        ResumeRecord.CameraPosition = Camera.Position;
        ResumeRecord.CameraSize = Camera.GetZoom();
        ResumeRecord.SetLastStepIndex(stepIndex);
    }

    void EndTask(TaskModel task)
    {
        Playing = null;
        begunSteps.Clear();
        Progress.LastTaskId = $"{task.Id}";
        Run.Get<Prefs>().Set(TaskIdForSupportKey, task.Id);  // SupportMail reads this number
        ResumeRecord.TaskFinished();
        Camera.SaveCamera();
        SceneReports.SendAdjustEvents(task);
        LastStepEnded(task);
    }

    static void CloseScene()
    {
        Scenery.Dialogue.FullClearDialog();
        Scenery.CloseUp.FadeOutCutSceneImage();
        Scenery.LoadPictures([]);  // the pictures of the scene may now be removed from memory
        MetaContainer.WonderingAnimationHandler?.DoWonderingForAllEntities();  // puts the animals in other places
        Camera.StopGlideAndZoom();
        Camera.BackOffToPlayersRange();  // the player can't zoom in as far as a scene
        SceneScenery.UnlockMap();
    }

    /// <summary>
    /// Skips the rest of the task. A black curtain falls, and behind it <see cref="PlaySteps"/> changes the town as if the remaining steps
    /// had been played. The skip ends before a step that asks the player for something.
    /// </summary>
    public void SkipAll()
    {
        if (!CanSkip) return;
        skipState = SkipState.CurtainFalls;
        LastBegunStep!.CanShowBlackScreen = false;  // the step's own black screen would replace the curtain
        Scenery.BlackScreen.ShowForSkip(() =>
        {
            skipState = SkipState.BehindCurtain;
            foreach (var step in begunSteps) step.Stop();
            Scenery.Dialogue.FullClearDialog();
            Scenery.CloseUp.Clear();
        });
    }

    void EndSkip()
    {
        skipState = SkipState.None;

        // Some days end with a black screen that stays until the next day begins. If the skipped scene has one, show it now.
        var lastBlackScreen = begunSteps.FindLast(step => step.Step.HasDarkScreenAnimation)?.Step;
        if (lastBlackScreen is not { DarkScreenDisableFadeOut: true }) return;
        string text = StoryWords.Of(lastBlackScreen.DarkScreenText);
        const float ShortestTime = .01f;  // 0 would stand for the usual time
        Scenery.BlackScreen.ShowWithConfig(text, ShortestTime, delay: 0, fadeIn: false, disableFadeOut: true, finished: null);
    }
}
