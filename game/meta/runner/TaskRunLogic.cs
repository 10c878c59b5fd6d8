using System.Numerics;
using Wemble.Map;

namespace Wemble.Meta;

public enum TaskRunType { Scenario, Preview, CharacterWondering }

/// <summary>A task that <see cref="TaskRunLogic"/> plays. It can be taken back until it is stopped, also after its last step.</summary>
public sealed class TaskRoutine
{
    internal readonly List<RunnerStep> Steps = [];
    internal Routine? Routine;
    internal Action? OnFinished;

    /// <summary>It has played to its end, or was stopped.</summary>
    public bool IsFinished { get; internal set; }
    public bool IsStopped { get; internal set; }
}

/// <summary>Plays tasks that leave no trace: previews and strolls, several at a time.</summary>
public sealed class TaskRunLogic : Component
{
    const double CameraReturnsAfter = .3;

    Routine? returning;
    (Vector3 Place, float Size)? owedCamera;

    /// <summary>A preview that had gone to the other map is on its way back.</summary>
    internal bool IsReturning => returning is { IsOver: false };

    protected override void Created() => MetaContainer.TaskRunLogic = this;

    /// <summary>Its first step has begun when this returns.</summary>
    /// <param name="onFinished">Runs inside <see cref="Stop"/>, not at the last step.</param>
    public TaskRoutine RunTask(TaskModel task, Action? onFinished, TaskRunType taskRunType)
    {
        if (!Enum.IsDefined(taskRunType)) throw new ArgumentOutOfRangeException(nameof(taskRunType), taskRunType, null);
        var played = new TaskRoutine { OnFinished = onFinished };
        played.Routine = Begin(ProcessTask(task, played, taskRunType));
        return played;
    }

    IEnumerator<Wait> ProcessTask(TaskModel task, TaskRoutine played, TaskRunType type)
    {
        if (type != TaskRunType.CharacterWondering) yield return Wait.For(FinishReturning());
        foreach (var step in task.TaskStep)
        {
            var running = new RunnerStep(step, this, type);
            played.Steps.Add(running);
            running.Start();
            yield return Wait.Until(() => running.IsOver);
        }
        played.IsFinished = true;
    }

    /// <param name="shouldRevertStates">False: the running step plays to its end, and all stays as it is then.</param>
    public void Stop(TaskRoutine? played, bool shouldRevertStates)
    {
        if (played is null or { IsStopped: true }) return;
        played.IsStopped = played.IsFinished = true;
        played.Routine?.Stop();
        if (shouldRevertStates)
        {
            foreach (var step in played.Steps) step.Stop();
            for (int i = played.Steps.Count - 1; i >= 0; i--) played.Steps[i].Revert();
        }
        played.OnFinished?.Invoke();
    }

    /// <summary>What begins right after a preview must find map and camera put back, and not lose them a moment later.</summary>
    internal IEnumerator<Wait> FinishReturning()
    {
        while (IsReturning) yield return Wait.Frame;
        if (owedCamera is not var (place, size)) yield break;
        owedCamera = null;
        MetaContainer.MapCameraController!.SetSize(size, 0);
        MetaContainer.MapCameraController.SetPosition(place, 0);
    }

    /// <summary>Of several wishes in one revert the last holds: that of the earliest step.</summary>
    internal void ReturnCamera(Vector3 place, float size)
    {
        owedCamera = (place, size);
        Object.StopMotion(this);
        Object.Later(CameraReturnsAfter, () => Begin(FinishReturning())).Named(this);
    }

    internal void ReturnToMap(int mapId)
    {
        returning?.Stop();
        returning = Begin(Return(mapId));
    }

    static IEnumerator<Wait> Return(int mapId)
    {
        var loader = MetaContainer.MapSwitchLoader!;
        var activation = MapServices.Current.Activation;
        yield return Wait.Until(() => !loader.IsSwitching);
        if (activation.GetCurrentActiveMap() == mapId) yield break;
        loader.SwitchToMap(mapId);
        yield return Wait.Until(() => activation.GetCurrentActiveMap() == mapId);
        yield return Wait.Frame;
    }
}
