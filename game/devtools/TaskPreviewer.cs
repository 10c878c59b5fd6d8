using Wemble.Meta;

namespace Wemble.DevTools;

/// <summary>
/// Plays several tasks of the story in a row, at a higher speed, so that their authors can watch them. Works on the map only.
/// </summary>
public sealed class TaskPreviewer : Component
{
    bool isStopRequested;

    public static TaskPreviewer? Current => MetaContainer.MetaGameController?.Object.Find<TaskPreviewer>();

    /// <summary>The settings: which tasks to play, and how fast.</summary>
    public static TaskPreviewModel GetTaskPreviewModel() => Run.Current.Get<TaskPreviewModel>();

    public bool IsRunning { get; private set; }

    /// <summary>Raised after each task.</summary>
    public event Action<TaskModel> Played = _ => { };

    public void PreviewTasks()
    {
        if (IsRunning) return;
        var model = GetTaskPreviewModel();
        var first = StoryRehearsal.TaskAt(model.startDayNumber, model.startTaskNumber);
        var last = first == null ? null : StoryRehearsal.TaskAt(model.endDayNumber, model.endTaskNumber);
        if (first == null || last == null)
        {
            Run.Note("TaskPreviewer Err: the story has no such task.");
            return;
        }
        var allTasks = Run.Get<MetaDataRepository>().GetAvailableDayDataList().SelectMany(day => day.Tasks);
        var tasks = allTasks.Where(task => task.Id >= first.Id && task.Id <= last.Id).OrderBy(task => task.Id).ToList();
        Begin(RunTaskScenarios(tasks, model.speedOfTasks));
    }

    /// <summary>Ends the preview after the current task.</summary>
    public void PauseTheTaskPreviewExecution() => isStopRequested = true;

    IEnumerator<Wait> RunTaskScenarios(List<TaskModel> tasks, int speed)
    {
        IsRunning = true;
        isStopRequested = false;
        SetSpeed(speed);
        try
        {
            PlayTasks(new Queue<TaskModel>(tasks));
            yield return Wait.Until(() => !IsRunning);  // PlayTasks sets IsRunning to false after the last task
        }
        finally
        {
            // PlayTasks has already done this, unless it failed or the map was closed.
            IsRunning = false;
            ResetTime();
        }
    }

    /// <summary>
    /// Plays the tasks one after the other. Each task starts as soon as the previous one has ended. With a pause between two tasks, the
    /// story could begin a new day by itself, and wait for the player.
    /// </summary>
    void PlayTasks(Queue<TaskModel> remainingTasks)
    {
        if (isStopRequested || !remainingTasks.TryDequeue(out var task))
        {
            IsRunning = false;
            ResetTime();
            return;
        }
        MetaContainer.MetaGameController!.RunScenarioTask(task, isPreviewMode: true, onFinished: () =>
        {
            Played(task);
            PlayTasks(remainingTasks);
        });
    }

    /// <summary>Returns to the normal speed.</summary>
    public void ResetTime() => SetSpeed(1);

    void SetSpeed(int speed)
    {
        Clock.Scale = speed;
        Clock.StepSeconds = Clock.PhysicsSeconds / speed;  // more steps, because people on the map walk the same distance in each
    }
}

/// <summary>Lets developers jump to a task of the story.</summary>
public static class TaskValidator
{
    /// <summary>Opens the map again, with all tasks before this one done.</summary>
    /// <returns>Null if the map isn't open, or if the story has no such task.</returns>
    public static SceneLoad? DoAllTasksAutomatically(int dayNumber, int taskNumber)
    {
        if (MetaContainer.MetaGameController == null) return null;
        var task = StoryRehearsal.TaskAt(dayNumber, taskNumber);
        return task != null ? StoryRehearsal.DoAllPreviousTask(task.Id) : null;
    }
}
