namespace Wemble.Host;

/// <summary>PERF: the player waits for it. What he neither sees nor hears of the start comes after it; where no window is about to open, at once.</summary>
public sealed class FirstPicture(Run run)
{
    List<Action>? after;

    public void Expect() => after = [];

    public void Then(Action work)
    {
        if (after != null) after.Add(work);
        else work();
    }

    public void TellSeen()
    {
        var waiting = after ?? [];
        after = null;
        foreach (var work in waiting)
            try { work(); }
            catch (Exception e) { run.Report(e, "what waited for the first picture"); }
    }
}
