namespace Wemble.DevTools;

/// <summary>Lets an option last as long as what it has started, so that the stage can wait for it.</summary>
static class Awaiting
{
    static readonly TimeSpan betweenLooks = TimeSpan.FromSeconds(.1);

    public static Task Wait(this Run run, Routine routine) => run.Wait(() => routine.IsOver);

    public static async Task Wait(this Run run, Func<bool> isOver)
    {
        while (!isOver()) await Task.Delay(betweenLooks, run.Clock);
    }
}
