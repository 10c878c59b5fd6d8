using Wemble.Foundation;
using Wemble.Host;
using Wemble.Map;

namespace Wemble.Meta;

/// <summary>For developers, tests and the stage: the story is brought to a task without being played.</summary>
public static class StoryRehearsal
{
    const int LevelAfterTheLessons = 2;

    static MetaDataRepository Store => Run.Current.Get<MetaDataRepository>();

    /// <summary>Both count from 1. Null where there is no such task; the log says so.</summary>
    public static TaskModel? TaskAt(int day, int taskIndex)
    {
        var task = Store.FindDayModel(day)?.Tasks.ElementAtOrDefault(taskIndex - 1);
        if (task == null) Run.Current.Note($"Day {day} has no task {taskIndex}.");
        return task;
    }

    /// <summary>Only the marks: all before this task is finished and counted, and it is open. The town stays as it is.</summary>
    /// <param name="taskId">One that no day has: the story is over.</param>
    /// <returns>The tasks before it, in their order.</returns>
    public static List<TaskModel> SetDataBase(int taskId)
    {
        var days = Store.GetAvailableDayDataList();
        List<TaskModel> before = [.. days.SelectMany(day => day.Tasks).TakeWhile(task => task.Id != taskId)];
        Run.Current.Get<ResumeRecord>().TaskFinished();
        foreach (var day in days) Mark(day, before);
        Store.SaveDay(days.Find(day => day.FindTaskWithId(taskId) != null)?.DayNumber ?? Store.DayCount + 1);
        Run.Current.Get<TaskStates>().FixNewTasks();
        return before;
    }

    static void Mark(DayModel day, List<TaskModel> finished)
    {
        foreach (var task in day.Tasks)
        {
            Store.RemoveFromCurrent(task);
            Store.RemoveFromDone(task);
            Store.RemoveTaskFinished(task);
            Store.RemoveTwoStepTaskProgress(task);
            if (!finished.Contains(task)) continue;
            if (task.IsTwoStepTask) Store.ProgressTwoStepTask(task);
            Store.SaveTaskFinished(task);
        }
        new DayProgress(Run.Current, day).SetCounted(day.Tasks.Count(task => task.CountsForProgress && finished.Contains(task)));
    }

    /// <summary>On the open map: town and marks become those of a player who is about to begin this task.</summary>
    public static IEnumerator<Wait> DoAllPreviousTask(int taskId, Action? onFinished = null)
    {
        var map = MapServices.Current;
        SetMetaTutorialDone();
        foreach (var step in SetDataBase(taskId).SelectMany(task => task.AllSteps)) StepEnd.Apply(step);
        yield return Wait.Step;
        yield return Wait.Step;
        foreach (var element in map.World.All) map.Database.SaveNow(element.Name);
        Run.Current.Get<Prefs>().Save();
        yield return Wait.Seconds(1);
        onFinished?.Invoke();
    }

    /// <summary>No lesson of the map shows any more. A player at the first level is at the second; no other is moved.</summary>
    public static void SetMetaTutorialDone()
    {
        MetaTutorialController.MarkAllSeen();
        var prefs = Run.Current.Get<Prefs>();
        prefs.Set("Item_Selection_Tutorial_Flash", 1);
        prefs.Set("Tutorial_Meta_Part1", 1);
        MainContainer.MetaInventory.LastLevel = Math.Max(LevelAfterTheLessons, MainContainer.MetaInventory.LastLevel);
    }
}
