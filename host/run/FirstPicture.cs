namespace Wemble.Host;

/// <summary>
/// PERF: the player waits for it. What they neither see nor hear of the start comes after it, one thing a frame; where no window is
/// about to open, at once.
/// </summary>
public sealed class FirstPicture(Run run)
{
    Queue<Action>? after;

    public void PostponeWork() => after = new();

    public void RunAfter(Action work)
    {
        if (after != null) after.Enqueue(work);
        else work();
    }

    /// <summary>Called when it is seen, and after each frame from then on.</summary>
    public void RunNextWork()
    {
        if (after == null) return;
        if (!after.TryDequeue(out var next)) after = null;
        else
            try { next(); }
            catch (Exception e) { run.Report(e, "what waited for the first picture"); }
    }
}
