using Wemble.Map;

namespace Wemble.Meta;

/// <summary>Brings the story to any task without playing it. Only developers, tests and the stage tool use it.</summary>
public static class StoryRehearsal
{
    /// <summary>Stands for the end of the story. It can be any ID that no task has.</summary>
    public const int TheEnd = 0;
    const int LevelAfterLessons = 2;
    const string DatabasePath = "data/map/map_feature_repository_database";

    sealed class State
    {
        public TaskModel? TaskForTest;
    }

    static MetaDataRepository Store => Run.Current.Get<MetaDataRepository>();

    /// <summary>
    /// Call this before the map opens. The map then shows the town of a player who is about to begin this task, and neither a scene nor a
    /// lesson starts. The player's level and stock stay the same.
    /// </summary>
    public static void StartAt(int taskId)
    {
        MarkLessonsSeen();
        SetDataBase(taskId);
        RebuildTownWhenMapOpens();
    }

    /// <summary>Opens the map with the town of a player who is about to begin this task. Can be called in any scene.</summary>
    public static SceneLoad DoAllPreviousTask(int taskId)
    {
        SetMetaTutorialDone();
        StartAt(taskId);
        return Run.Current.Scenes.Open(MetaScene.Path);
    }

    /// <summary>When the map opens next time, the town is built anew: from the town of a new player and all finished tasks.</summary>
    public static void RebuildTownWhenMapOpens()
    {
        DeleteAllMapElementsDatabase();
        ScenarioPrefs.MetaV2NormalUser = false;  // tells the map to replay all finished tasks
    }

    static void DeleteAllMapElementsDatabase()
    {
        var prefs = Run.Current.Get<Prefs>();
        var database = Run.Current.Get<Assets>().Load<DatabaseRepository>(DatabasePath)!;
        foreach (var row in database.databaseConfig) prefs.Delete(row.prefKey);
    }

    /// <summary>Brings a new player to the first task, without the opening scene. Does nothing if the player has seen that scene.</summary>
    public static void SkipTheOpening()
    {
        if (Store.GetCurrentDay() != 1) return;
        var openingTask = Store.FindDayModel(1)?.GetStartTask();
        if (openingTask != null && !Store.IsTaskFinished(openingTask)) StartAt(TaskStates.FirstPaidTask);
    }

    /// <summary>Finds a task by its day and its place in that day. Both numbers begin with 1.</summary>
    /// <returns>Null if there is no such task. This is also written to the log.</returns>
    public static TaskModel? TaskAt(int day, int taskNumber)
    {
        var task = Store.FindDayModel(day)?.Tasks.ElementAtOrDefault(taskNumber - 1);
        if (task == null) Run.Current.Note($"Day {day} has no task {taskNumber}.");
        return task;
    }

    /// <summary>
    /// Moves the stored story forward or back to a task: this task is open, and all earlier ones are finished. The town stays the same.
    /// </summary>
    /// <param name="taskId">With <see cref="TheEnd"/>, all tasks are finished.</param>
    public static void SetDataBase(int taskId)
    {
        var days = Store.GetAvailableDayDataList();
        List<TaskModel> finishedTasks = [.. days.SelectMany(day => day.Tasks).TakeWhile(task => task.Id != taskId)];
        Run.Current.Get<ResumeRecord>().TaskFinished();  // so that no interrupted task continues
        foreach (var day in days) StoreTaskStates(day, finishedTasks);
        var dayOfTask = days.Find(day => day.FindTaskWithId(taskId) != null);
        Store.SaveDay(dayOfTask?.DayNumber ?? Store.DayCount + 1);
        Run.Current.Get<TaskStates>().FixNewTasks();  // opens the tasks that are due now
    }

    static void StoreTaskStates(DayModel day, List<TaskModel> finishedTasks)
    {
        foreach (var task in day.Tasks)
        {
            Store.RemoveFromCurrent(task);
            Store.RemoveFromDone(task);  // "done" means: finished, but not yet counted in the progress bar
            Store.RemoveTaskFinished(task);
            Store.RemoveTwoStepTaskProgress(task);

            if (!finishedTasks.Contains(task)) continue;
            if (task.IsTwoStepTask) Store.ProgressTwoStepTask(task);  // otherwise the next line would only finish its first part
            Store.SaveTaskFinished(task);
        }
        int countedTasks = day.Tasks.Count(task => task.CountsForProgress && finishedTasks.Contains(task));
        new DayProgress(Run.Current, day).SetCounted(countedTasks);
    }

    /// <summary>When the map opens next time, it plays only this task, without taking stars for it.</summary>
    public static void TestAtNextEntry(TaskModel task) => Run.Current.Get<State>().TaskForTest = task;

    /// <returns>The task that was set with <see cref="TestAtNextEntry"/>, or null. It is returned only once.</returns>
    internal static TaskModel? TakeTaskForTest()
    {
        var state = Run.Current.Get<State>();
        var task = state.TaskForTest;
        state.TaskForTest = null;
        return task;
    }

    /// <summary>
    /// Marks all lessons of the map as seen. A player who is still at the first level is moved to the second one, because the lessons
    /// include the first level.
    /// </summary>
    public static void SetMetaTutorialDone()
    {
        MarkLessonsSeen();
        var inventory = MainContainer.MetaInventory;
        inventory.LastLevel = Math.Max(LevelAfterLessons, inventory.LastLevel);
    }

    static void MarkLessonsSeen()
    {
        MetaTutorialController.MarkFirstLessonsSeen();
        EventMapItemPrefs.IsTutorialShown = true;
        SelectionPopup.MarkAsSeen();
        Stored.Set("Tutorial_Meta_Part1", true);  // the setter of IsTutorialPart1Finished writes another key
    }
}
