using System.Globalization;
using Wemble.DevTools;
using Wemble.Meta;

namespace Wemble.Stage;

/// <summary>
/// <c>stage story</c>: plays, tests, previews or edits the tasks of the story. <c>play 10003 10005</c> and <c>day 2</c> play tasks as a
/// player would and save a sheet with pictures of their steps. The scene of a feature belongs to no day: it plays after the whole story, or
/// before the task <c>--before ID</c>. <c>try 10003</c> tests whether a task survives kills of the game and skips.
/// </summary>
static class StoryCommand
{
    public static int Run(Options options) => options.Words switch
    {
        [("play" or "day" or "try") and var command, _, ..] => PlayOrTry(command, options),
        ["preview", ..] => PreviewCommand.Run(options),
        ["rename-animation" or "rename-expression", ..] => StoryEditCommand.Rename(options),
        ["export"] => StoryEditCommand.Export(options),
        _ => Program.Fail(
            "What? stage story play ID.., day N.., try ID.., preview DAY:TASK DAY:TASK, rename-animation, rename-expression or export"),
    };

    static int PlayOrTry(string command, Options options)
    {
        var numbers = new List<int>();
        foreach (string word in options.Words.Skip(1))
        {
            if (!int.TryParse(word, CultureInfo.InvariantCulture, out int number))
                throw new FormatException($"'{word}' is no number of a {(command == "day" ? "day" : "task")}.");
            numbers.Add(number);
        }
        return command == "try" ? Try(numbers, options) : Play(command, numbers, options);
    }

    static int Try(List<int> taskIds, Options options)
    {
        // --kills: kills the game in each step of a task. --skips: the player skips the rest of the task. Without both, tests both.
        bool testsAll = !options.Has("kills") && !options.Has("skips");
        bool killsGame = testsAll || options.Has("kills");
        bool skipsSteps = testsAll || options.Has("skips");
        int faultCount = 0;
        foreach (int id in taskIds)
        {
            using var trial = new StoryTrial(id);
            var faults = trial.FindFaults(killsGame, skipsSteps);
            Console.WriteLine(faults.Count == 0 ? $"{id} holds" : string.Join('\n', faults));
            faultCount += faults.Count;
        }
        return faultCount == 0 ? 0 : 1;
    }

    /// <param name="numbers">Numbers of days if the command is "day", otherwise IDs of tasks.</param>
    static int Play(string command, List<int> numbers, Options options)
    {
        using var run = options.NewRun();
        using var here = run.Enter();
        run.Logged += line =>
        {
            if (Complaints.ReportsFault(line)) Console.Error.WriteLine(line);
        };
        options.Prepare(run, usualSize: "1280x720");

        var story = run.Get<MetaDataRepository>();
        TournamentPref.Username ??= options.Text("name", options.Language == "fa" ? "سارا" : "Sara");

        // A null stands for a day or a task that doesn't exist.
        List<TaskModel?> tasks = command == "day" ? [.. numbers.SelectMany(day => story.FindDayModel(day)?.Tasks ?? [null!])]
            : [.. numbers.Select(story.FindTask)];
        if (tasks.Contains(null)) return Program.Fail($"There is no such {(command == "day" ? "day" : "task")}.");

        var screening = new Screening(run, options);
        var tasksOfAllDays = story.GetDayDataList().SelectMany(day => day.Tasks).ToList();
        TaskModel? previous = null;
        foreach (var task in tasks.OfType<TaskModel>())
        {
            // If this task comes right after the previous one in the story, the town is already in the right state. After the last task of
            // a day it isn't, because the next day hasn't begun yet.
            bool isNextInStory = previous is { IsDayFinishTask: false }
                && tasksOfAllDays.IndexOf(task) == tasksOfAllDays.IndexOf(previous) + 1;
            if (!isNextInStory)
            {
                bool belongsToADay = tasksOfAllDays.Contains(task);
                Screening.OpenMapBeforeTask(run, belongsToADay ? task.Id : options.Int("before", task.Id));
            }
            if (!screening.Watch(task)) return 1;
            previous = task;
        }
        return 0;
    }
}
