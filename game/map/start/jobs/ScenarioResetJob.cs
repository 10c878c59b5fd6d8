using Wemble.Meta;

namespace Wemble.Map;

/// <summary>
/// A hard update: the story is replayed up to where the player stands. The tasks of that day may be others now, so the finished ones
/// are counted, not named. Nothing is stored before the replay has held, and then all in one frame.
/// </summary>
sealed class ScenarioResetJob : IMapInitializationJob
{
    readonly MetaDataRepository story = Run.Current.Get<MetaDataRepository>();

    public void StartJob()
    {
        MapJobs.ShowClaimed();  // no day tells of the prizes
        var (today, finishedToday) = WhereThePlayerStands();
        List<TaskModel> finished = [.. TasksUpTo(today.DayNumber - 1), .. today.Tasks.Take(finishedToday)];
        List<TaskModel> halves = [.. today.Tasks.Skip(finishedToday).Where(task => task.IsTwoStepTask && story.GetTwoStepTaskProgress(task) == 1)];
        // Those that wait to be counted for the day; where one is finished no longer, another takes its place.
        List<TaskModel> uncounted = [.. today.Tasks.Take(finishedToday).Where(task => task.CountsForProgress).Reverse()
            .OrderByDescending(story.IsInDone).Take(today.Tasks.Count(story.IsInDone))];

        var replay = new StepReplay();
        replay.Play(finished.SelectMany(task => task.AllSteps));
        replay.Play(halves.SelectMany(task => task.TaskStep));

        foreach (var task in TasksUpTo(today.DayNumber).Concat(story.FindDayModel(today.DayNumber + 1)?.Tasks ?? [])) Forget(task);
        foreach (var task in finished.Concat(halves).Where(task => task.IsTwoStepTask)) story.ProgressTwoStepTask(task);
        finished.ForEach(story.SaveTaskFinished);
        uncounted.ForEach(story.AddTaskToDone);
        Open(today, today.Tasks.ElementAtOrDefault(finishedToday));
    }

    /// <summary>
    /// After a finished day comes the next, with its opening played. A day beyond the last, or one that is still to be downloaded,
    /// is the day before it, finished.
    /// </summary>
    (DayModel Day, int Finished) WhereThePlayerStands()
    {
        int number = Math.Min(story.GetCurrentDay(), story.DayCount + 1);
        if (story.FindDayModel(number) is not { } day) return (Day(number - 1), Day(number - 1).Tasks.Count);
        int finished = day.Tasks.Count(story.IsTaskFinished);
        return finished == day.Tasks.Count && story.FindDayModel(number + 1) is { } next ? (next, 1) : (day, finished);
    }

    /// <summary>Without a day that was played its part of the town would lie in ruins: rather none opens.</summary>
    DayModel Day(int number) => story.FindDayModel(number) ?? throw new InvalidDataException($"Day {number} of the story is missing.");

    IEnumerable<TaskModel> TasksUpTo(int day) => Enumerable.Range(1, day).SelectMany(number => Day(number).Tasks);

    void Forget(TaskModel task)
    {
        story.RemoveTwoStepTaskProgress(task);
        story.RemoveFromCurrent(task);
        story.RemoveFromDone(task);
        story.RemoveTaskFinished(task);
    }

    void Open(DayModel today, TaskModel? next)
    {
        story.SaveDay(Math.Max(story.GetCurrentDay(), today.DayNumber));
        if (next != null) story.AddTaskToCurrent(next);
        story.Load();
        var listed = today.Tasks.Skip(today.DayNumber == 1 ? 1 : 0).ToList();
        story.DoneTasks.AddRange(listed.Where(story.IsInDone));
        story.CurrentTasks.AddRange(listed.Where(story.IsInCurrentTask));
        var record = Run.Current.Get<ResumeRecord>();
        record.BeginAgainWith(Run.Current.Get<StoryBook>().Scene(record.UnfinishedTaskId) ?? next);  // a prize's scene is of no day
    }
}
