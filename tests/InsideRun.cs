namespace Wemble.Tests;

/// <summary>Stands inside a run of its own until the end: a test class, or a game that several share.</summary>
public abstract class InsideRun : IDisposable
{
    readonly Run.Entered here;

    protected InsideRun(RunSetup? setup = null)
    {
        Run = new(setup ?? new() { Strict = true });
        here = Run.Enter();
    }

    public Run Run { get; }
    public Hand Hand => field ??= new(Run);

    public void Until(string what, Func<bool> isSo, double atMost = 130) =>
        Assert.True(Run.PlayUntil(isSo, atMost), $"Never happened: {what}; on top is {MainContainer.PopupManager?.Top?.GetType().Name ?? "no dialog"}");

    public virtual void Dispose()
    {
        here.Dispose();
        Run.Dispose();
    }
}
