namespace Wemble.AdsAnalytics;

/// <summary>
/// The adverts of one placement. The network doesn't say which one it means, and may say everything again while the next one runs. So each reward
/// pays one film that was not paid yet: the one that runs, else the one that was asked for, else an earlier one.
/// </summary>
sealed class AdiveryShows(Run run)
{
    /// <summary>No film is as short: a reward so soon after the last one is that one, told again. Only films that end as they open, for tests, are over sooner.</summary>
    const double ShortestSeconds = 8;

    AdCallbacks? running, asked, earlier;
    double openedAt = double.MinValue, earnedAt = double.MinValue;

    double Now => run.Clock.Real;

    public AdCallbacks? Last => asked ?? running ?? earlier;

    /// <summary>The last one may run by now, though its opening was not told.</summary>
    public void Add(AdCallbacks next) => (asked, earlier) = (next, asked ?? earlier);

    public void Open()
    {
        if (asked is not { } next) return;
        (running, asked, earlier, openedAt) = (next, null, running ?? earlier, Now);
        next.Opened();
    }

    /// <summary>It may have been the last film that was left: this one can still earn its reward.</summary>
    public void Leave()
    {
        if (TakeCurrent() is not { } left) return;
        earlier = left;
        left.Closed();
    }

    public void Earn()
    {
        if (Now - earnedAt < ShortestSeconds && openedAt != Now) return;
        var film = TakeCurrent();
        if (film == null) (film, earlier) = (earlier, null);
        if (film == null) return;
        earnedAt = Now;
        film.Earned();
    }

    AdCallbacks? TakeCurrent()
    {
        var current = running ?? asked;
        if (running != null) running = null;
        else asked = null;
        return current;
    }
}
