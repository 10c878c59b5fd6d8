using Wemble.Meta;

namespace Wemble.Map;

/// <summary>Builds the town by replaying the story, for example after a big change of it, and finds the player's place in it.</summary>
sealed class ScenarioResetJob : IMapInitializationJob
{
    readonly MetaDataRepository story = Run.Current.Get<MetaDataRepository>();

    /// <summary>
    /// Replays all tasks that the player has finished. An update of the game may have changed the story since the player finished them.
    /// </summary>
    public void StartJob()
    {
        // Show the prizes that the player has won outside the story. The replay below doesn't show them.
        MapJobs.ShowWonPrizes();

        // An update may have changed the tasks of the current day. So only the number of finished tasks matters: if the player had finished
        // three of them, they go on with the fourth task of the new list.
        var (today, finishedCount) = FindCurrentDay();
        var finishedToday = today.Tasks.Take(finishedCount);
        List<TaskModel> allFinished = [.. TasksUpToDay(today.DayNumber - 1), .. finishedToday];

        // A task can have two parts. If the player has finished the first part of one of the other tasks, that part stays finished.
        List<TaskModel> halfFinished = [.. today.Tasks.Skip(finishedCount).Where(story.IsFirstPartFinished)];

        var replay = new StepReplay();
        replay.Play(allFinished.SelectMany(task => task.AllSteps));
        replay.Play(halfFinished.SelectMany(task => task.TaskStep));  // only the first part

        // Replace the stored progress only now: if the replay fails, the player keeps the old progress.
        ReplaceProgress(today, finishedToday, allFinished, halfFinished);
        OpenDay(today, nextTask: today.Tasks.ElementAtOrDefault(finishedCount));
    }

    /// <summary>Finds the day on which the player goes on: the current day or, if all its tasks are finished, the next one.</summary>
    /// <returns>The day, and how many of its tasks count as finished.</returns>
    (DayModel Day, int FinishedCount) FindCurrentDay()
    {
        int dayNumber = story.GetCurrentDay();
        var day = story.FindDayModel(dayNumber);
        if (day == null)
        {
            // The story is over, or the current day isn't downloaded yet. The player has finished all tasks of the previous day.
            var previousDay = GetDay(dayNumber - 1);
            return (previousDay, FinishedCount: previousDay.Tasks.Count);
        }

        int finishedCount = day.Tasks.Count(story.IsTaskFinished);
        bool isDayFinished = finishedCount == day.Tasks.Count;
        var nextDay = isDayFinished ? story.FindDayModel(dayNumber + 1) : null;
        if (nextDay == null) return (day, finishedCount);

        // The first task of each day costs nothing. It counts as finished, and the player goes on with the second one.
        return (nextDay, FinishedCount: 1);
    }

    /// <summary>
    /// If a day is missing, the map must not open. Otherwise the part of the town that was restored on that day would be in ruins again.
    /// </summary>
    DayModel GetDay(int number) => story.FindDayModel(number) ?? throw new InvalidDataException($"Day {number} of the story is missing.");

    IEnumerable<TaskModel> TasksUpToDay(int lastDay) => Enumerable.Range(1, lastDay).SelectMany(number => GetDay(number).Tasks);

    /// <summary>Forgets the stored progress, and stores these tasks as finished and half finished instead.</summary>
    void ReplaceProgress(DayModel today, IEnumerable<TaskModel> finishedToday, List<TaskModel> allFinished, List<TaskModel> halfFinished)
    {
        // The day's progress bar counts a finished task only when the player next opens the task list. Find the tasks that it hasn't
        // counted yet, before the stored progress is forgotten.
        var uncountedTasks = FindUncountedTasks(today, finishedToday);

        ForgetProgress(today);
        StoreProgress(allFinished, halfFinished);
        uncountedTasks.ForEach(story.AddTaskToDone);  // "done" means: finished, but not yet counted in the progress bar
    }

    /// <summary>
    /// Finds the finished tasks that the day's progress bar hasn't counted yet. There are as many as before the update: the same tasks if
    /// they are still finished, otherwise the latest finished ones.
    /// </summary>
    List<TaskModel> FindUncountedTasks(DayModel today, IEnumerable<TaskModel> finishedToday)
    {
        int uncountedCount = today.Tasks.Count(story.IsInDone);  // "done" means: finished, but not yet counted in the progress bar
        var latestFirst = finishedToday.Where(task => task.CountsForProgress).Reverse();
        var uncountedFirst = latestFirst.OrderByDescending(story.IsInDone);
        return [.. uncountedFirst.Take(uncountedCount)];
    }

    /// <summary>
    /// Forgets the progress of all tasks up to the current day, and of the next day, because an update may have moved finished tasks there.
    /// </summary>
    void ForgetProgress(DayModel today)
    {
        var nextDayTasks = story.FindDayModel(today.DayNumber + 1)?.Tasks ?? [];
        foreach (var task in TasksUpToDay(today.DayNumber).Concat(nextDayTasks))
        {
            story.RemoveTwoStepTaskProgress(task);
            story.RemoveFromCurrent(task);
            story.RemoveFromDone(task);  // "done" means: finished, but not yet counted in the progress bar
            story.RemoveTaskFinished(task);
        }
    }

    /// <param name="halfFinished">The tasks with two parts of which only the first is finished.</param>
    void StoreProgress(List<TaskModel> finished, List<TaskModel> halfFinished)
    {
        // The first parts must be stored first. Without its first part, a task with two parts can't be stored as finished.
        var withFirstPartFinished = finished.Concat(halfFinished).Where(task => task.IsTwoStepTask);
        foreach (var task in withFirstPartFinished) story.ProgressTwoStepTask(task);
        finished.ForEach(story.SaveTaskFinished);
    }

    void OpenDay(DayModel today, TaskModel? nextTask)
    {
        // When the last day is over, the stored day is already the one after it. Keep that.
        story.SaveDay(Math.Max(story.GetCurrentDay(), today.DayNumber));
        if (nextTask != null) story.AddTaskToCurrent(nextTask);  // this only stores the task as open; FillLists adds it to the list
        FillLists(today);
        ReplaceInterruptedScene(nextTask);
    }

    /// <summary>Fills the lists of done and open tasks from what is stored.</summary>
    void FillLists(DayModel today)
    {
        story.Load();  // finds the stored day and empties both lists

        // The first task of day 1 is the opening of the whole story. It is never listed.
        var listedTasks = today.Tasks.Skip(today.DayNumber == 1 ? 1 : 0).ToList();
        story.DoneTasks.AddRange(listedTasks.Where(story.IsInDone));
        story.CurrentTasks.AddRange(listedTasks.Where(story.IsInCurrentTask));
    }

    /// <summary>
    /// If the game was closed during a scene of the story, the next task plays in its place, because the story has changed. If it was
    /// closed during the scene of a prize, that scene plays again, because it belongs to no day.
    /// </summary>
    void ReplaceInterruptedScene(TaskModel? nextTask)
    {
        var resumeRecord = Run.Current.Get<ResumeRecord>();
        var prizeScene = Run.Current.Get<StoryBook>().Scene(resumeRecord.UnfinishedTaskId);
        resumeRecord.BeginAgainWith(prizeScene ?? nextTask);
    }
}
