using System.Globalization;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>
/// <c>stage story play 10003 10005</c> or <c>stage story day 2</c>: brings the town to a task, sits through it as a player would and
/// saves a sheet of its steps. A feature's scene plays after the whole story, or where <c>--before</c> says.
/// </summary>
static class StoryCommand
{
    public static int Run(Options options)
    {
        if (options.Words is not [("play" or "day") and var what, _, ..]) return Program.Fail("What? stage story play ID [ID ...], or stage story day N");
        using var run = options.NewRun();
        using var here = run.Enter();
        run.Logged += line =>
        {
            if (!line.StartsWith("Removed dialog", StringComparison.Ordinal)) Console.Error.WriteLine(line);
        };
        run.Get<Screen>().Resize(options.Has("size") ? options.Size : new(1280, 720));
        Game.Prepare(run);
        run.Get<Localization>().Language = options.Language == "fa" ? Localization.WemblePersian : Localization.WembleEnglish;

        var store = run.Get<MetaDataRepository>();
        var numbers = options.Words.Skip(1).Select(word => int.Parse(word, CultureInfo.InvariantCulture));
        List<TaskModel?> tasks = what == "day" ? [.. numbers.SelectMany(day => store.FindDayModel(day)?.Tasks ?? [null!])] : [.. numbers.Select(store.FindTask)];
        if (tasks.Contains(null)) return Program.Fail($"There is no such {(what == "day" ? "day" : "task")}.");

        var screening = new Screening(run, options);
        var all = store.GetDayDataList().SelectMany(day => day.Tasks).ToList();
        TaskModel? last = null;
        foreach (var task in tasks.OfType<TaskModel>())
        {
            bool followsOn = last is { IsDayFinishTask: false } && all.IndexOf(task) == all.IndexOf(last) + 1;
            if (!followsOn) screening.BringTownTo(all.Contains(task) ? task.Id : options.Int("before", task.Id));
            if (!screening.Watch(task)) return 1;
            last = task;
        }
        return 0;
    }
}
