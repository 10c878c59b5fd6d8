using Wemble.Stage;

namespace Wemble.Tests;

/// <summary>Stands inside a run of its own until the end: a test class, or a game that several share.</summary>
public abstract class InsideRun : IDisposable
{
    readonly Run.Entered here;

    protected InsideRun(RunSetup? setup = null)
    {
        Run = new(setup ?? new() { Strict = true });
        here = Run.Enter();
        MainContainer.GameEconomyConfig = Amounts.Economy;
    }

    public Run Run { get; }
    public Hand Hand => field ??= new(Run);

    public void Until(string what, Func<bool> isSo, double atMost = 130) =>
        Assert.True(Run.PlayUntil(isSo, atMost),
            $"Never happened: {what}; on top is {MainContainer.PopupManager?.Top?.GetType().Name ?? "no dialog"}");

    public void Await(Task task)
    {
        Until("the task has ended", () => task.IsCompleted);
        task.GetAwaiter().GetResult();
    }

    public T Await<T>(Task<T> task)
    {
        Await((Task)task);
        return task.GetAwaiter().GetResult();
    }

    /// <summary>How many requests had this in their path.</summary>
    public int Asked(string path) => Run.World().ReceivedRequests.Count(request => request.Path.Contains(path, StringComparison.Ordinal));

    public virtual void Dispose()
    {
        here.Dispose();
        Run.Dispose();
    }
}
