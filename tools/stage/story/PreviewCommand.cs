using Wemble.DevTools;
using Wemble.Meta;

namespace Wemble.Stage;

/// <summary>
/// <c>stage story preview 1:1 2:3 --speed 10</c> lets the task previewer play all tasks from task 1 of day 1 to task 3 of day 2, and saves
/// a picture after each. With <c>--complete</c> the tasks aren't played: each picture shows the town before that task.
/// </summary>
static class PreviewCommand
{
    public static int Run(Options options)
    {
        if (options.Words is not [_, var from, var to]) return Program.Fail("Which tasks? stage story preview DAY:TASK DAY:TASK");
        using var run = options.NewRun();
        using var here = run.Enter();
        run.Logged += line =>
        {
            if (Complaints.ReportsFault(line)) Console.Error.WriteLine(line);
        };
        options.Prepare(run, usualSize: "1280x720");
        var model = TaskPreviewer.GetTaskPreviewModel();
        (model.startDayNumber, model.startTaskNumber) = ParseTask(from);
        (model.endDayNumber, model.endTaskNumber) = ParseTask(to);
        int speed = options.Int("speed", model.speedOfTasks);
        if (speed is < 1 or > 10) throw new FormatException("--speed takes 1 to 10.");
        model.speedOfTasks = speed;

        // A day's first task would begin by itself when the map opens, before the previewer can play it. So the map opens at the second
        // task instead. The first task then counts as done, but the previewer also plays tasks that are done.
        int taskNumberAtOpening = Math.Max(2, model.startTaskNumber);
        StoryRehearsal.StartAt(StoryRehearsal.TaskAt(model.startDayNumber, taskNumberAtOpening)!.Id);
        Acts.OpenMap(run);
        bool hasEnded = options.Has("complete") ? CompleteTasksAndShowTowns(run, model, options) : PlayTasks(run, options);
        return hasEnded && !run.Log.Exists(Complaints.ReportsFault) ? 0 : 1;
    }

    /// <param name="text">A day and a task, for example "2:3". Both begin with 1.</param>
    static (int Day, int Task) ParseTask(string text)
    {
        if (text.Split(':') is [var first, var second]
            && int.TryParse(first, out int day)
            && int.TryParse(second, out int task)
            && StoryRehearsal.TaskAt(day, task) != null) return (day, task);
        throw new FormatException($"The story has no task '{text}'. Write DAY:TASK, both from 1.");
    }

    /// <returns>False if a task doesn't end.</returns>
    static bool PlayTasks(Run run, Options options)
    {
        var previewer = TaskPreviewer.Current!;
        TaskModel? playedTask = null;
        previewer.Played += task => playedTask = task;
        previewer.PreviewTasks();
        while (previewer.IsRunning)
        {
            playedTask = null;
            if (!run.PlayUntil(() => playedTask != null || !previewer.IsRunning, Screening.MaxSecondsOfATask))
            {
                var player = MetaContainer.ScenarioPlayer!;
                Console.Error.WriteLine($"The preview stands still in line {player.CurrentStep?.Id} of task {player.Playing?.Id}.");
                return false;
            }
            if (playedTask != null) SavePicture(run, playedTask, options);
        }
        return true;
    }

    /// <returns>False if the map doesn't open.</returns>
    static bool CompleteTasksAndShowTowns(Run run, TaskPreviewModel model, Options options)
    {
        var start = (model.startDayNumber, model.startTaskNumber);
        var end = (model.endDayNumber, model.endTaskNumber);
        var tasksFromStartToEnd = from day in run.Get<MetaDataRepository>().GetDayDataList()
                                  from task in day.Tasks.Index()
                                  let number = (Day: day.DayNumber, Task: task.Index + 1)
                                  where number.CompareTo(start) >= 0 && number.CompareTo(end) <= 0
                                  select (number, task.Item);
        foreach (var (number, task) in tasksFromStartToEnd.ToList())
        {
            // Opens the map again, with all tasks before this one done.
            var load = TaskValidator.DoAllTasksAutomatically(number.Day, number.Task)!;
            if (!run.PlayUntil(() => load.IsDone && MetaContainer.MetaGameController!.IsMapInitialized)) return false;
            run.Play(Screening.SecondsUntilMapIsVisible);
            MainContainer.PopupManager.RemoveAllDialogs();
            SavePicture(run, task, options);
        }
        return true;
    }

    static void SavePicture(Run run, TaskModel task, Options options)
    {
        string file = Path.Combine(options.Text("out", "out/preview"), $"{task.Id}.png");
        OutFile.Save(file, run.TakePicture());
        Console.WriteLine($"{file}  {task.TaskName}");
    }
}
