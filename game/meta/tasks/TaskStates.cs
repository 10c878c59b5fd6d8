namespace Wemble.Meta;

/// <summary>
/// The rules by which the story moves on: what is stored when a task ends, which tasks open after it, and when the next day begins.
/// <see cref="MetaDataRepository"/> stores the states, and explains when a task is open, finished or "done".
/// </summary>
public sealed class TaskStates(Run run)
{
    /// <summary>The ID of the first task that costs stars.</summary>
    public const int FirstPaidTask = 10001;

    readonly MetaDataRepository store = run.Get<MetaDataRepository>();

    /// <returns>The current day. When the story is over, this is the last day. The task list and the features use it.</returns>
    public DayModel? FindLastDay() => store.CurrentOrLastDay();

    /// <returns>The last finished task of the current day. If none is finished, the day's first task.</returns>
    public TaskModel? FindLastTask()
    {
        var tasks = FindLastDay()?.Tasks;
        if (tasks == null) return null;
        return tasks.FindLast(store.IsTaskFinished) ?? tasks.FirstOrDefault();
    }

    /// <summary>Features use this to find out whether the story has come far enough for them. Both numbers begin with 1.</summary>
    /// <returns>True if the task is finished, or if a later day has begun.</returns>
    public bool HasReached(int day, int task)
    {
        var currentDay = FindLastDay();
        if (currentDay == null || currentDay.DayNumber < day) return false;
        return currentDay.DayNumber > day || HasFinished(day, task);
    }

    /// <summary>Like <see cref="HasReached"/>, but a later day isn't enough: the task itself must be finished.</summary>
    public bool HasFinished(int day, int task)
    {
        var wantedTask = store.FindDayModel(day)?.Tasks.ElementAtOrDefault(task - 1);
        return wantedTask != null && store.IsTaskFinished(wantedTask);
    }

    /// <summary>Finds out the current day, and which of its tasks are open or done.</summary>
    public void LoadDataToRepo()
    {
        store.Load();
        UpdateTaskList();
    }

    /// <summary>Fills the lists of the current day's open and done tasks from what is stored.</summary>
    public void UpdateTaskList()
    {
        store.Clear();  // only these two lists, not what is stored
        var day = store.CurrentDay;
        if (day == null) return;
        store.DoneTasks.AddRange(day.Tasks.Where(store.IsInDone));
        store.CurrentTasks.AddRange(day.Tasks.Where(store.IsInCurrentTask));
    }

    /// <summary>
    /// Called when a task or its first part was played to the end. Everything that follows from it is stored in the same frame, so that a
    /// closed game can't lose a part of it.
    /// </summary>
    /// <returns>The tasks that have opened.</returns>
    public List<TaskModel> UpdateTaskStates(TaskModel task)
    {
        bool isReplay = store.IsTaskFinished(task);
        store.RemoveFromCurrent(task);
        store.SaveTaskFinished(task);  // if the task has two parts, the first call only finishes the first part
        bool isNewlyFinished = !isReplay && store.IsTaskFinished(task);
        if (isNewlyFinished)
        {
            if (!task.IsStartTask) store.AddTaskToDone(task);  // the start task doesn't count for the day's progress
            if (task.IsDayFinishTask) store.IncrementDay();
        }
        return FixNewTasks();  // this also opens the task again if its second part is still to come
    }

    /// <summary>Opens every task of the current day that is due. This also repairs a save in which a due task wasn't opened.</summary>
    /// <returns>The tasks that were opened now.</returns>
    public List<TaskModel> FixNewTasks()
    {
        store.Load();
        var day = store.CurrentDay;
        List<TaskModel> dueTasks = day == null ? [] : day.Tasks.FindAll(task => IsDue(task, day));
        store.AddCurrentTasks(dueTasks);
        UpdateTaskList();
        return dueTasks;
    }

    bool IsDue(TaskModel task, DayModel day)
    {
        if (store.IsTaskFinished(task) || store.IsInCurrentTask(task)) return false;
        if (task.PreRequairdModel.Count > 0) return store.ArePrerequisitesFinished(task);

        // Only the day's first task has no prerequisites. A start task isn't opened, because it plays automatically when the day begins.
        return day.GetStartTask() == null;
    }
}
