namespace Wemble.Meta;

/// <summary>The rules that move the story on: what the end of a task stores, what opens after it, and when a day is over.</summary>
public sealed class TaskStates(Run run)
{
    readonly MetaDataRepository store = run.Get<MetaDataRepository>();

    /// <summary>The day that the list and the features go by: after the last one, that one.</summary>
    public DayModel? FindLastDay() => store.CurrentOrLastDay();

    /// <summary>Of that day, the last task that is finished, or else its first.</summary>
    public TaskModel? FindLastTask() => FindLastDay()?.Tasks is { } tasks ? tasks.FindLast(store.IsTaskFinished) ?? tasks.FirstOrDefault() : null;

    /// <summary>How features wait for the story. Both numbers count from 1.</summary>
    /// <returns>That task is finished, or a later day has begun.</returns>
    public bool HasReached(int day, int task) => FindLastDay() is { } today
        && (today.DayNumber > day || today.DayNumber == day && today.Tasks.ElementAtOrDefault(task - 1) is { } wanted && store.IsTaskFinished(wanted));

    /// <summary>That very task is finished. One that the story doesn't have never is.</summary>
    public bool HasFinished(int day, int task) =>
        store.GetAvailableDayDataList().ElementAtOrDefault(day - 1)?.Tasks.ElementAtOrDefault(task - 1) is { } wanted && store.IsTaskFinished(wanted);

    public void LoadDataToRepo()
    {
        store.Load();
        UpdateTaskList();
    }

    public void UpdateTaskList()
    {
        store.Clear();
        if (store.CurrentDay is not { } day) return;
        store.DoneTasks.AddRange(day.Tasks.Where(store.IsInDone));
        store.CurrentTasks.AddRange(day.Tasks.Where(store.IsInCurrentTask));
    }

    /// <summary>A task, or its first half, was played to its end. All that follows from it is stored in this frame.</summary>
    /// <returns>The tasks that it has opened. Those of a new day open when its start has been played.</returns>
    public List<TaskModel> UpdateTaskStates(TaskModel task)
    {
        bool isReplay = store.IsTaskFinished(task);
        if (!task.IsStartTask && !isReplay) store.AddTaskToDone(task);
        store.RemoveFromCurrent(task);
        store.SaveTaskFinished(task);
        if (task.IsDayFinishTask && !isReplay && store.IsTaskFinished(task)) store.IncrementDay();
        return FixNewTasks();
    }

    /// <summary>Opens every task of the day that is due, also where an earlier game ended before it could.</summary>
    /// <returns>Those that were not open yet.</returns>
    public List<TaskModel> FixNewTasks()
    {
        store.Load();
        var due = store.CurrentDay is { } day ? day.Tasks.FindAll(task => IsDue(task, day)) : [];
        store.AddCurrentTasks(due);
        UpdateTaskList();
        return due;
    }

    /// <summary>A task that waits for nothing opens only on a day that has no start.</summary>
    bool IsDue(TaskModel task, DayModel day) => !store.IsTaskFinished(task) && !store.IsInCurrentTask(task)
        && (task.PreRequairdModel.Count > 0 ? store.ArePrerequisitesFinished(task) : day.GetStartTask() == null);
}
