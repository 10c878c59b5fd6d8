using System.Globalization;
using Wemble.DevTools;
using Wemble.Meta;

namespace Wemble.Stage;

/// <summary>
/// <c>stage story play 10003 10005</c> or <c>stage story day 2</c>: brings the town to a task, sits through it as a player would and
/// saves a sheet of its steps. A feature's scene plays after the whole story, or where <c>--before</c> says.
/// </summary>
static class StoryCommand
{
    public static int Run(Options options) => options.Words switch
    {
        [("play" or "day" or "try") and var what, _, ..] => SitThrough(what, options),
        ["preview", ..] => PreviewCommand.Run(options),
        ["rename-animation" or "rename-expression", ..] => StoryEditCommand.Rename(options),
        ["export"] => StoryEditCommand.Export(options),
        _ => Program.Fail("What? stage story play ID.., day N.., try ID.., preview DAY:TASK DAY:TASK, rename-animation, rename-expression or export"),
    };

    static int SitThrough(string what, Options options)
    {
        var numbers = options.Words.Skip(1).Select(word => int.TryParse(word, CultureInfo.InvariantCulture, out int number) ? number : throw new FormatException($"'{word}' is no number of a {(what == "day" ? "day" : "task")}.")).ToList();
        return what == "try" ? Try(numbers, options) : Show(what, numbers, options);
    }

    static int Try(List<int> taskIds, Options options)
    {
        int faults = 0;
        foreach (int id in taskIds)
        {
            using var trial = new StoryTrial(id);
            var found = trial.Faults(kills: !options.Has("skips"), skips: !options.Has("kills"));
            Console.WriteLine(found.Count == 0 ? $"{id} holds" : string.Join('\n', found));
            faults += found.Count;
        }
        return faults == 0 ? 0 : 1;
    }

    static int Show(string what, List<int> numbers, Options options)
    {
        using var run = options.NewRun();
        using var here = run.Enter();
        run.Logged += line =>
        {
            if (Complaints.Is(line)) Console.Error.WriteLine(line);
        };
        options.Prepare(run, usualSize: "1280x720");

        var store = run.Get<MetaDataRepository>();
        TournamentPref.Username ??= options.Text("name", options.Language == "fa" ? "سارا" : "Sara");
        List<TaskModel?> tasks = what == "day" ? [.. numbers.SelectMany(day => store.FindDayModel(day)?.Tasks ?? [null!])] : [.. numbers.Select(store.FindTask)];
        if (tasks.Contains(null)) return Program.Fail($"There is no such {(what == "day" ? "day" : "task")}.");

        var screening = new Screening(run, options);
        var all = store.GetDayDataList().SelectMany(day => day.Tasks).ToList();
        TaskModel? last = null;
        foreach (var task in tasks.OfType<TaskModel>())
        {
            bool followsOn = last is { IsDayFinishTask: false } && all.IndexOf(task) == all.IndexOf(last) + 1;
            if (!followsOn) Screening.BringTownTo(run, all.Contains(task) ? task.Id : options.Int("before", task.Id));
            if (!screening.Watch(task)) return 1;
            last = task;
        }
        return 0;
    }
}
