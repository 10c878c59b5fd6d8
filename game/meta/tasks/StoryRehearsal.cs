using Wemble.Map;

namespace Wemble.Meta;

/// <summary>For developers, tests and the stage: the story is brought to a task without being played.</summary>
public static class StoryRehearsal
{
    /// <summary>The first that is paid for. After the last there is no task: any id that no day has will do.</summary>
    public const int FirstTask = 10001, TheEnd = 0;
    const int LevelAfterTheLessons = 2;
    const string DatabasePath = "data/map/map_feature_repository_database";

    sealed class State
    {
        public TaskModel? TaskForTest;
    }

    static MetaDataRepository Store => Run.Current.Get<MetaDataRepository>();

    /// <summary>
    /// Before the map opens: it then opens at rest, with no scene and no lesson, on the town of a player who is about to begin this task.
    /// The level and stock stay as they are.
    /// </summary>
    public static void StartAt(int taskId)
    {
        MarkLessonsSeen();
        SetDataBase(taskId);
        RebuildTown();
    }

    /// <summary>The next build of the map replays the finished tasks on the town of a new player.</summary>
    public static void RebuildTown()
    {
        DeleteAllMapElementsDatabase();
        ScenarioPrefs.MetaV2NormalUser = false;
    }

    /// <summary>The same, at the first task, unless the story has begun.</summary>
    public static void SkipTheOpening()
    {
        if (Store.GetCurrentDay() == 1 && Store.FindDayModel(1)?.GetStartTask() is { } start && !Store.IsTaskFinished(start)) StartAt(FirstTask);
    }

    /// <summary>Both count from 1. Null where there is no such task; the log says so.</summary>
    public static TaskModel? TaskAt(int day, int taskIndex)
    {
        var task = Store.FindDayModel(day)?.Tasks.ElementAtOrDefault(taskIndex - 1);
        if (task == null) Run.Current.Note($"Day {day} has no task {taskIndex}.");
        return task;
    }

    /// <summary>Only the marks: all before this task is finished and counted, and it is open. The town stays as it is.</summary>
    /// <param name="taskId">One that no day has: the story is over.</param>
    public static void SetDataBase(int taskId)
    {
        var days = Store.GetAvailableDayDataList();
        List<TaskModel> before = [.. days.SelectMany(day => day.Tasks).TakeWhile(task => task.Id != taskId)];
        Run.Current.Get<ResumeRecord>().TaskFinished();
        foreach (var day in days) Mark(day, before);
        Store.SaveDay(days.Find(day => day.FindTaskWithId(taskId) != null)?.DayNumber ?? Store.DayCount + 1);
        Run.Current.Get<TaskStates>().FixNewTasks();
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

    /// <summary>From any scene: the map opens anew, on the town of a player who is about to begin this task.</summary>
    public static SceneLoad DoAllPreviousTask(int taskId)
    {
        SetMetaTutorialDone();
        StartAt(taskId);
        return Run.Current.Scenes.Open(MetaScene.Path);
    }

    /// <summary>The next entry plays it, unpaid, and leaves out all else.</summary>
    public static void TestAtNextEntry(TaskModel task) => Run.Current.Get<State>().TaskForTest = task;

    internal static TaskModel? TakeTaskForTest()
    {
        var state = Run.Current.Get<State>();
        (var task, state.TaskForTest) = (state.TaskForTest, null);
        return task;
    }

    static void DeleteAllMapElementsDatabase()
    {
        var prefs = Run.Current.Get<Prefs>();
        foreach (var row in Run.Current.Get<Assets>().Load<DatabaseRepository>(DatabasePath)!.databaseConfig) prefs.Delete(row.prefKey);
    }

    /// <summary>No lesson of the map shows any more. A player at the first level is at the second; no other is moved.</summary>
    public static void SetMetaTutorialDone()
    {
        MarkLessonsSeen();
        MainContainer.MetaInventory.LastLevel = Math.Max(LevelAfterTheLessons, MainContainer.MetaInventory.LastLevel);
    }

    static void MarkLessonsSeen()
    {
        MetaTutorialController.MarkAllSeen();
        EventMapItemPrefs.IsTutorialShown = true;
        SelectionPopup.TakeFirstTime();
        Stored.Set("Tutorial_Meta_Part1", true);
    }
}
