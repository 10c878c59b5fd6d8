using Wemble.DevTools;
using Wemble.Meta;

namespace Wemble.Stage;

/// <summary>
/// <c>stage story preview 1:1 2:3 --speed 10</c>: the previewer plays these tasks, and a picture is saved after each.
/// With <c>--complete</c> nothing is played: each picture shows the town with all before that task done.
/// </summary>
static class PreviewCommand
{
    const double LongestTask = 400, MapComesIntoView = 3;

    public static int Run(Options options)
    {
        if (options.Words is not [_, var from, var to]) return Program.Fail("Which tasks? stage story preview DAY:TASK DAY:TASK");
        using var run = options.NewRun();
        using var here = run.Enter();
        run.Logged += line =>
        {
            if (Complaints.Is(line)) Console.Error.WriteLine(line);
        };
        options.Prepare(run, usualSize: "1280x720");
        var model = TaskPreviewer.GetTaskPreviewModel();
        ((model.startDayNumber, model.startTaskNumber), (model.endDayNumber, model.endTaskNumber)) = (PlaceOf(from), PlaceOf(to));
        model.speedOfTasks = options.Int("speed", model.speedOfTasks) is >= 1 and <= 10 and var speed ? speed : throw new FormatException("--speed takes 1 to 10.");

        // A day's opening would begin by itself.
        StoryRehearsal.StartAt(StoryRehearsal.TaskAt(model.startDayNumber, Math.Max(2, model.startTaskNumber))!.Id);
        Acts.OpenMap(run);
        bool hasEnded = options.Has("complete") ? Complete(run, model, options) : Preview(run, options);
        return hasEnded && !run.Log.Exists(Complaints.Is) ? 0 : 1;
    }

    static (int Day, int Task) PlaceOf(string word) =>
        word.Split(':') is [var first, var second] && int.TryParse(first, out int day) && int.TryParse(second, out int task) && StoryRehearsal.TaskAt(day, task) != null
            ? (day, task) : throw new FormatException($"The story has no task '{word}'. Write DAY:TASK, both from 1.");

    static bool Preview(Run run, Options options)
    {
        var previewer = TaskPreviewer.Current!;
        TaskModel? played = null;
        previewer.Played += task => played = task;
        previewer.PreviewTasks();
        while (previewer.IsRunning)
        {
            played = null;
            if (!run.PlayUntil(() => played != null || !previewer.IsRunning, LongestTask))
            {
                Console.Error.WriteLine($"The preview stands still in line {MetaContainer.ScenarioPlayer!.CurrentStep?.Id} of task {MetaContainer.ScenarioPlayer.Playing?.Id}.");
                return false;
            }
            if (played != null) Save(run, played, options);
        }
        return true;
    }

    static bool Complete(Run run, TaskPreviewModel model, Options options)
    {
        var range = from day in run.Get<MetaDataRepository>().GetDayDataList()
                    from task in day.Tasks.Index()
                    let place = (Day: day.DayNumber, Task: task.Index + 1)
                    where place.CompareTo((model.startDayNumber, model.startTaskNumber)) >= 0 && place.CompareTo((model.endDayNumber, model.endTaskNumber)) <= 0
                    select (place, task.Item);
        foreach (var (place, task) in range.ToList())
        {
            var load = TaskValidator.DoAllTasksAutomatically(place.Day, place.Task)!;
            if (!run.PlayUntil(() => load.IsDone && MetaContainer.MetaGameController!.IsMapInitialized)) return false;
            run.Play(MapComesIntoView);
            MainContainer.PopupManager.RemoveAllDialogs();
            Save(run, task, options);
        }
        return true;
    }

    static void Save(Run run, TaskModel task, Options options)
    {
        string file = Path.Combine(options.Text("out", "out/preview"), $"{task.Id}.png");
        OutFile.Save(file, run.TakePicture());
        Console.WriteLine($"{file}  {task.TaskName}");
    }
}
