/*
 * Goes through the script's days, their tasks and its strolls, and records each contradiction as a
 * mistake on the line it belongs to, so one run reports them all. The two iterators only yield
 * texts; Check runs them and attaches the texts to the day's or the task's line.
 */
namespace Wemble.ContentBuilder;

/// <summary>Checks that the player can finish each day of the story, and that the costs of its tasks add up.</summary>
static class DayChecks
{
    public static void Check(Script script)
    {
        foreach (var (index, day) in script.Days.Index())
        {
            foreach (string mistake in MistakesOf(day, index + 1)) day.Line.AddMistake(script.Context, mistake);
            foreach (var task in day.Tasks)
            {
                foreach (string mistake in MistakesOf(task, day)) task.Line.AddMistake(script.Context, mistake);
            }
        }
        foreach (var stroll in script.Strolls)
        {
            // Unlike a task, a stroll isn't tied to one day: its ids are looked up among all of
            // the script's tasks.
            var unknownIds = stroll.After.Except(script.Tasks.Select(task => task.Id));
            foreach (int id in unknownIds) stroll.Line.AddMistake(script.Context, $"there is no task {id}");
        }
    }

    static IEnumerable<string> MistakesOf(ScriptDay day, int expectedNumber)
    {
        int sum = day.Tasks.Sum(task => task.Stars);
        if (day.Number != expectedNumber) yield return $"day {expectedNumber} is due here, not {day.Number}";
        if (sum != day.Stars) yield return $"the tasks cost {sum} stars, not {day.Stars}";
        // The pattern needs at least two tasks. The range [1..^1] below relies on that, since it
        // would throw for a shorter list.
        bool hasStartAndFinish = day.Tasks is [{ Kind: TaskKind.Start }, .., { Kind: TaskKind.Finish }];
        if (!hasStartAndFinish || day.Tasks[1..^1].Exists(task => task.Kind != TaskKind.Task))
            yield return "a day begins with its one 'start' task and ends with its one 'finish' task";
    }

    static IEnumerable<string> MistakesOf(ScriptTask task, ScriptDay day)
    {
        // A task can wait for tasks above it, but never for the finish, which ends the day.
        var earlierIds = day.Tasks.TakeWhile(other => other != task && other.Kind != TaskKind.Finish).Select(other => other.Id);
        if (task.Kind == TaskKind.Start && task.Stars > 0) yield return "a start task is free";
        if (task.Kind != TaskKind.Start && task.After.Count == 0)
            yield return "this task is out of reach: say after which it opens, after=ID";
        // The earlier ids end before the task itself, so a task that waits for itself, for a later
        // one or for another day's is reported.
        foreach (int id in task.After.Except(earlierIds)) yield return $"this task is out of reach: {id} is no task above it in its day";
        if (task.HasHalves && task.Stars % 2 != 0) yield return "a task in halves costs an even number of stars";
        if (task.Icon == "") yield return "the task list needs a picture: icon=NAME";
    }
}
