using Wemble.Meta;

namespace Wemble.DevTools;

/// <summary>Plays a range of the story's tasks in a row, by themselves and fast. It lives with the map.</summary>
public sealed class TaskPreviewer : Component
{
    bool isPaused;

    public static TaskPreviewer? Current => MetaContainer.MetaGameController?.Object.Find<TaskPreviewer>();
    public static TaskPreviewModel GetTaskPreviewModel() => Run.Current.Get<TaskPreviewModel>();

    public bool IsRunning { get; private set; }
    public event Action<TaskModel> Played = _ => { };

    public void PreviewTasks()
    {
        if (IsRunning) return;
        var model = GetTaskPreviewModel();
        if (StoryRehearsal.TaskAt(model.startDayNumber, model.startTaskNumber) is not { } first || StoryRehearsal.TaskAt(model.endDayNumber, model.endTaskNumber) is not { } last)
        {
            Run.Note("TaskPreviewer Err: the story has no such task.");
            return;
        }
        var tasks = Run.Get<MetaDataRepository>().GetAvailableDayDataList().SelectMany(day => day.Tasks);
        Begin(RunTaskScenarios([.. tasks.Where(task => task.Id >= first.Id && task.Id <= last.Id).OrderBy(task => task.Id)], model.speedOfTasks));
    }

    public void PauseTheTaskPreviewExecution() => isPaused = true;

    IEnumerator<Wait> RunTaskScenarios(List<TaskModel> tasks, int speed)
    {
        (IsRunning, isPaused) = (true, false);
        (Clock.Scale, Clock.StepSeconds) = (speed, Clock.PhysicsSeconds / speed);
        try
        {
            PlayNext(new(tasks));
            yield return Wait.Until(() => !IsRunning);
        }
        finally
        {
            IsRunning = false;
            ResetTime();
        }
    }

    /// <summary>Asked for as the one before ends: a moment later the story would begin a new day itself, and wait for the player.</summary>
    void PlayNext(Queue<TaskModel> tasks)
    {
        if (isPaused || !tasks.TryDequeue(out var task))
        {
            IsRunning = false;
            ResetTime();
        }
        else MetaContainer.MetaGameController!.RunScenarioTask(task, isPreviewMode: true, onFinished: () =>
        {
            Played(task);
            PlayNext(tasks);
        });
    }

    public void ResetTime() => (Clock.Scale, Clock.StepSeconds) = (1, Clock.PhysicsSeconds);
}

public static class TaskValidator
{
    /// <returns>The map as it opens anew, with all before that task done; null away from the map, or where the story has no such task.</returns>
    public static SceneLoad? DoAllTasksAutomatically(int dayNom, int taskNom) =>
        MetaContainer.MetaGameController != null && StoryRehearsal.TaskAt(dayNom, taskNom) is { } task ? StoryRehearsal.DoAllPreviousTask(task.Id) : null;
}
