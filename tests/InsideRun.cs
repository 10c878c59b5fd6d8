using Wemble.Stage;

namespace Wemble.Tests;

/// <summary>
/// The base of tests that need a run, and of the prepared games that several tests share. It creates the run and enters it, and ends it
/// when it is disposed.
/// </summary>
public abstract class InsideRun : IDisposable
{
    readonly Run.Entered entered;

    protected InsideRun(RunSetup? setup = null)
    {
        Run = new(setup ?? new() { Strict = true });
        entered = Run.Enter();
        MainContainer.GameEconomyConfig = Amounts.Economy;
    }

    public Run Run { get; }
    public Hand Hand => field ??= new(Run);

    /// <summary>Plays until the condition is true. The test fails if that takes too many seconds of the game's time.</summary>
    /// <param name="what">Describes the condition in the message of a failed test.</param>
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

    /// <summary>How many requests with this text in their path the server has received.</summary>
    public int RequestsTo(string path) =>
        Run.World().ReceivedRequests.Count(request => request.Path.Contains(path, StringComparison.Ordinal));

    public virtual void Dispose()
    {
        entered.Dispose();
        Run.Dispose();
    }
}
