using System.Numerics;
using Wemble.Map;

namespace Wemble.Meta;

public enum TaskRunType { Scenario, Preview, CharacterWondering }

/// <summary>A task that <see cref="TaskRunLogic"/> plays. It can be undone until it is stopped, even after its last step.</summary>
public sealed class TaskRoutine
{
    internal readonly List<UndoableStep> BegunSteps = [];
    internal Routine? Routine;
    internal Action? OnFinished;

    /// <summary>True if the last step has ended, or if the task was stopped.</summary>
    public bool IsFinished { get; internal set; }
    public bool IsStopped { get; internal set; }
}

/// <summary>
/// Plays previews and strolls: tasks whose changes to the map are undone afterwards. Several of them can play at the same time.
/// </summary>
public sealed class TaskRunLogic : Component
{
    const double SecondsBeforeCameraReturns = .3;

    /// <summary>The running change back to the map that was shown before a preview.</summary>
    Routine? mapReturn;

    /// <summary>Where the camera was before a preview, if it isn't back yet.</summary>
    (Vector3 Position, float Size)? cameraToRestore;

    internal bool IsReturningToMap => mapReturn is { IsOver: false };

    protected override void Created() => MetaContainer.TaskRunLogic = this;

    /// <summary>
    /// Starts a task. Its first step has already begun when this method returns, unless the map or the camera has yet to return from the
    /// last preview.
    /// </summary>
    /// <param name="onFinished">Called when <see cref="Stop"/> is called, not when the last step ends.</param>
    public TaskRoutine RunTask(TaskModel task, Action? onFinished, TaskRunType taskRunType)
    {
        if (!Enum.IsDefined(taskRunType)) throw new ArgumentOutOfRangeException(nameof(taskRunType), taskRunType, null);
        var taskRoutine = new TaskRoutine { OnFinished = onFinished };
        taskRoutine.Routine = Begin(ProcessTask(task, taskRoutine, taskRunType));
        return taskRoutine;
    }

    IEnumerator<Wait> ProcessTask(TaskModel task, TaskRoutine taskRoutine, TaskRunType type)
    {
        // Wait until the map and the camera are as they were before the last preview. Strolls don't need that: they don't move the camera.
        bool isStroll = type == TaskRunType.CharacterWondering;
        if (!isStroll) yield return Wait.For(FinishReturning());
        foreach (var step in task.TaskStep)
        {
            var runningStep = new UndoableStep(step, this, type);
            taskRoutine.BegunSteps.Add(runningStep);
            runningStep.Start();
            yield return Wait.Until(() => runningStep.IsOver);
        }
        taskRoutine.IsFinished = true;
    }

    /// <summary>Stops a task. Its next steps don't begin any more.</summary>
    /// <param name="shouldRevertStates">Whether the current step is stopped too, and all changes of the task are undone.</param>
    public void Stop(TaskRoutine? taskRoutine, bool shouldRevertStates)
    {
        if (taskRoutine == null || taskRoutine.IsStopped) return;
        taskRoutine.IsStopped = true;
        taskRoutine.IsFinished = true;
        taskRoutine.Routine?.Stop();
        if (shouldRevertStates)
        {
            var steps = taskRoutine.BegunSteps;
            foreach (var step in steps) step.Stop();
            for (int i = steps.Count - 1; i >= 0; i--) steps[i].Undo();
        }
        taskRoutine.OnFinished?.Invoke();
    }

    /// <summary>
    /// Waits until the map is the same as before the last preview, and then restores the camera. A scene that begins right after a preview
    /// calls this first. Otherwise the camera and the map would change back during the scene.
    /// </summary>
    internal IEnumerator<Wait> FinishReturning()
    {
        while (IsReturningToMap) yield return Wait.Frame;
        if (cameraToRestore == null) yield break;
        var (position, size) = cameraToRestore.Value;
        cameraToRestore = null;
        MetaContainer.MapCameraController!.SetSize(size);
        MetaContainer.MapCameraController.SetPosition(position);
    }

    /// <summary>
    /// Restores the camera after a moment. The steps of a preview are undone from the last to the first, and each of them calls this. Only
    /// the last call counts, so the camera returns to where it was before the preview.
    /// </summary>
    internal void ReturnCamera(Vector3 position, float size)
    {
        cameraToRestore = (position, size);
        Object.StopMotion(this);  // cancels the return that an earlier call has planned
        Object.Later(SecondsBeforeCameraReturns, () => Begin(FinishReturning())).Named(this);
    }

    internal void ReturnToMap(int mapId)
    {
        mapReturn?.Stop();
        mapReturn = Begin(SwitchBackTo(mapId));
    }

    static IEnumerator<Wait> SwitchBackTo(int mapId)
    {
        var loader = MetaContainer.MapSwitchLoader!;
        var activation = MapServices.Current.Activation;
        yield return Wait.Until(() => !loader.IsSwitching);
        if (activation.GetCurrentActiveMap() == mapId) yield break;
        loader.SwitchToMap(mapId);
        yield return Wait.Until(() => activation.GetCurrentActiveMap() == mapId);

        // At the end of this frame, the camera is moved into the bounds of this map. Only after that may FinishReturning() put the camera
        // back to where it was before the preview.
        yield return Wait.Frame;
    }
}
