namespace Wemble.Host;

/// <summary>
/// PERF: makes the first frame appear sooner. Work that the player neither sees nor hears at the start is postponed until the first
/// frame is shown; then one piece of it runs after each frame. Where no window is about to open, such work runs at once.
/// </summary>
public sealed class FirstFrame(Run run)
{
    Queue<Action>? postponed;

    /// <summary>Called before a window opens: from now on <see cref="RunAfter"/> postpones its work.</summary>
    public void PostponeOtherWork() => postponed = new();

    /// <summary>Runs this after the first frame is shown, or at once if no frame is awaited.</summary>
    public void RunAfter(Action work)
    {
        if (postponed != null) postponed.Enqueue(work);
        else work();
    }

    /// <summary>Called when the first frame is shown, and after each frame from then on. Runs one piece of postponed work.</summary>
    public void RunNextWork()
    {
        if (postponed == null) return;
        if (!postponed.TryDequeue(out var next))
        {
            postponed = null;  // nothing is left: from now on RunAfter runs its work at once
            return;
        }
        try { next(); }
        catch (Exception e) { run.Report(e, "what waited for the first picture"); }
    }
}
