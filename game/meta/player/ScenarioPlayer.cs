using System.Numerics;
using Wemble.Map;

namespace Wemble.Meta;

/// <summary>
/// Plays the story's tasks and the features' scenes, one after the other. After each step the town and the step's number are
/// stored in one flush, so a game that ends anywhere goes on from there.
/// </summary>
public sealed class ScenarioPlayer : Component
{
    const float NearestOnResume = 3.6f;
    const double CurtainIsThinAfter = 1.1;

    // SAVE: both keys.
    const string LastItemKey = "Analytics_Last_Item_Saved";
    internal const string SupportKey = "Last_Task_ID_Support";

    readonly Queue<Request> requests = new();
    readonly List<StoryStep> played = [];
    readonly MetaStateModel state = MetaContainer.MetaStateModel;
    bool isWorking;
    Skip skip;

    sealed record Request(TaskModel Task, int FirstStep, Action? Finished, bool IsPreviewMode, bool IsResumed);

    enum Skip { No, CurtainFalls, BehindCurtain }

    /// <summary>Inside the flush that begins a task.</summary>
    public event Action<TaskModel> Begun = _ => { };

    /// <summary>Inside the flush that stores a task's last step: listeners store what follows from it, and show nothing.</summary>
    public event Action<TaskModel> Recorded = _ => { };

    /// <summary>The player has the map back and no dialog is open. It counts as busy until the listeners have returned.</summary>
    public event Action<TaskModel> Ended = _ => { };

    /// <summary>Null between the scenes.</summary>
    public TaskModel? Playing { get; private set; }

    /// <summary>The step that plays, from 0.</summary>
    public int StepIndex { get; private set; }
    public Step? CurrentStep => Playing == null ? null : Running?.Step;

    public bool CanSkip => Playing != null && skip == Skip.No && Running is { CanBeCutShort: true };

    StoryStep? Running => played is [.., var last] ? last : null;
    ResumeRecord Record => Run.Get<ResumeRecord>();
    MetaDataRepository Progress => Run.Get<MetaDataRepository>();
    static SceneScenery Scenery => MetaContainer.Scenery!;
    static MapServices Map => MapServices.Current;
    static MapCameraController Camera => MetaContainer.MapCameraController!;

    protected override void Created() => MetaContainer.ScenarioPlayer = this;

    /// <summary>The map is busy from this call on. A task that is asked for during another one follows it.</summary>
    /// <param name="isPreviewMode">For developers: it plays by itself, as <see cref="TaskPreviewModel"/> says.</param>
    public void Play(TaskModel task, int startStep = 0, Action? finished = null, bool isPreviewMode = false) =>
        Ask(new(task, startStep, finished, isPreviewMode, IsResumed: false));

    /// <summary>Goes on with a task that the end of the game broke off: its last finished step plays again.</summary>
    public void Resume(TaskModel task) => Ask(new(task, Record.LastStepDone, Finished: null, IsPreviewMode: false, IsResumed: true));

    /// <summary>What the end of the last game broke off and is to go on: a task of this day, or a scene that gives a prize.</summary>
    public TaskModel? Interrupted => !Record.HasUnfinishedTask || isWorking ? null : Progress.CurrentDay?.FindTaskWithId(Record.UnfinishedTaskId)
        ?? (Run.Get<StoryBook>().Scene(Record.UnfinishedTaskId) is { } scene && scene.AllSteps.Any(GivesPrize) ? scene : null);

    static bool GivesPrize(Step step) => step.HasClaimInfo || step.StaticItemConfigs.Exists(change => change.MapItemConfig != null);

    /// <summary>Asked for, or playing.</summary>
    public bool Has(int taskId) => requests.Any(request => request.Task.Id == taskId);

    public bool IsBusy => isWorking;

    void Ask(Request request)
    {
        requests.Enqueue(request);
        if (isWorking) return;
        isWorking = state.IsMetaRunningTask = true;
        Begin(PlayRequests());
    }

    IEnumerator<Wait> PlayRequests()
    {
        while (!Map.Initializer.IsInitialized || MetaContainer.PreviewFeatureModel!.IsAssigned) yield return Wait.Frame;
        yield return Wait.For(MetaContainer.TaskRunLogic!.FinishReturning());
        while (requests.TryPeek(out var request))
        {
            yield return Wait.For(ScenarioTask(request));
            requests.Dequeue();
        }
        isWorking = state.IsMetaRunningTask = false;
    }

    IEnumerator<Wait> ScenarioTask(Request request)
    {
        var task = request.Task;
        var steps = Progress.StepsToPlay(task);
        var pictures = Scenery.ReadAhead(steps);
        Open(request);
        if (!pictures.IsCompleted) yield return Wait.For(pictures);
        if (request.IsResumed) yield return Wait.For(SetStageAgain(steps[..Math.Min(request.FirstStep, steps.Count)]));
        RecordProgress(request.FirstStep);
        yield return Wait.For(PlaySteps(steps, request.IsPreviewMode ? Run.Get<TaskPreviewModel>() : null));
        RecordEnd(task);
        while (MetaContainer.MapSwitchLoader is { IsSwitching: true }) yield return Wait.Frame;
        Close();
        yield return Wait.EndOfFrame;
        request.Finished?.Invoke();
        // A dialog may close to show a preview, and come back after it.
        while (state.IsMetaShowingPopup || MetaContainer.PreviewFeatureModel!.IsAssigned) yield return Wait.Frame;
        if (!request.IsPreviewMode) SceneReports.Watched(task);
        Ended(task);
    }

    void Open(Request request)
    {
        foreach (string area in Progress.CurrentOrLastDay()?.AreaEntities ?? []) Map.Decomposition.DecomposeMainEntityToItsSubEntities(area);
        SceneScenery.TakeMap();
        MetaContainer.WonderingAnimationHandler?.UndoWonderingForAllEntities();
        (Playing, StepIndex) = (request.Task, request.FirstStep);
        Run.Get<Prefs>().Set(LastItemKey, 0);
        Record.TaskStarted(request.Task.Id);
        Record.SetLastStepIndex(request.FirstStep);
        Begun(request.Task);
    }

    /// <summary>What the earlier steps left and no element stores: the map, the camera, and the close-up that people speak of.</summary>
    IEnumerator<Wait> SetStageAgain(List<Step> earlier)
    {
        int travel = earlier.FindLastIndex(step => step.MapSwitch);
        if (travel >= 0 && new StoryStep(earlier[travel], this, automatic: null) is { LeavesThisMap: true } way)
        {
            yield return Wait.For(way.GoToItsMap());
            earlier[travel..].ForEach(StepEnd.ApplyToElements);  // a change of the map hides its guests
        }
        Camera.SetSize(Math.Max(Record.CameraSize, NearestOnResume), 0);
        if (Record.CameraPosition != Vector3.Zero) Camera.SetPosition(Record.CameraPosition, 0);
        if (earlier.FindLast(step => step.hasCutSceneImage) is { hasCutSceneFadeOut: false } last)
            Scenery.CloseUp.ConfigCutSceneImage(last.cutSceneImage, last.hasCutSceneFadeIn, last.hasCutSceneZoomIn);
    }

    IEnumerator<Wait> PlaySteps(List<Step> steps, TaskPreviewModel? automatic)
    {
        for (; StepIndex < steps.Count; StepIndex++)
        {
            var step = new StoryStep(steps[StepIndex], this, automatic);
            if (skip == Skip.BehindCurtain && step.AsksPlayer)
            {
                EndSkip();
                yield return Wait.Seconds(CurtainIsThinAfter);
            }
            played.Add(step);
            yield return Wait.For(skip == Skip.No ? Watch(step) : step.GoToItsMap());
            if (skip == Skip.BehindCurtain) step.JumpToEnd();
            Store(step.Step);
        }
        if (skip == Skip.BehindCurtain) EndSkip();
    }

    /// <summary>No further step begins while a skip's curtain falls.</summary>
    IEnumerator<Wait> Watch(StoryStep step)
    {
        step.Start();
        yield return Wait.Until(() => skip == Skip.BehindCurtain || skip == Skip.No && step.IsOver);
    }

    void Store(Step step)
    {
        var groups = Map.Config<InterdependentConfigsRepository>();
        foreach (string element in StepEnd.Touched(step).SelectMany(groups.GroupOf).Distinct()) Map.Database.SaveNow(element);
        RecordProgress(StepIndex);
    }

    void RecordProgress(int step)
    {
        (Record.CameraPosition, Record.CameraSize) = (Camera.Position, Camera.GetZoom());
        Record.SetLastStepIndex(step);
    }

    void RecordEnd(TaskModel task)
    {
        Playing = null;
        played.Clear();
        Progress.LastTaskId = $"{task.Id}";
        Run.Get<Prefs>().Set(SupportKey, task.Id);
        Record.TaskFinished();
        Camera.SaveCamera();
        SceneReports.Played(task);
        Recorded(task);
    }

    static void Close()
    {
        Scenery.Panel.FullClearDialog();
        Scenery.CloseUp.FadeOutCutSceneImage();
        Scenery.ReadAhead([]);
        MetaContainer.WonderingAnimationHandler?.DoWonderingForAllEntities();
        Camera.FixConstraint();
        Camera.ResetZoom();
        Camera.BackOffToPlayersRange();
        SceneScenery.GiveMapBack();
    }

    /// <summary>Behind a curtain, the task jumps to its end, or to where it asks the player for something.</summary>
    public void SkipAll()
    {
        if (!CanSkip) return;
        skip = Skip.CurtainFalls;
        Running!.MayDarken = false;
        Scenery.Dark.ShowForSkip(() =>
        {
            skip = Skip.BehindCurtain;
            foreach (var step in played) step.Stop();
            Scenery.Panel.FullClearDialog();
            Scenery.CloseUp.Clear();
        });
    }

    /// <summary>A day that ends in the dark does so also when it is skipped: the next one opens from there.</summary>
    void EndSkip()
    {
        skip = Skip.No;
        if (played.FindLast(step => step.Step.HasDarkScreenAnimation)?.Step is { DarkScreenDisableFadeOut: true } dark)
            Scenery.Dark.ShowWithConfig(StoryWords.Of(dark.DarkScreenText), time: .01f, delay: 0, fadeIn: false, disableFadeOut: true, finished: null);
    }

    protected override void Started() => Scenery.Panel.SetSkip(() => CanSkip, SkipAll);
}
