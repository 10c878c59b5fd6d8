namespace Wemble.DevTools;

/// <summary>
/// Lets an option wait for what it has started. The option's task ends only when that is done, so the stage knows when to run the next
/// option.
/// </summary>
static class Awaiting
{
    static readonly TimeSpan betweenChecks = TimeSpan.FromSeconds(.1);

    public static Task Wait(this Run run, Routine routine) => run.Wait(() => routine.IsOver);

    public static async Task Wait(this Run run, Func<bool> isOver)
    {
        while (!isOver()) await Task.Delay(betweenChecks, run.Clock);
    }
}
