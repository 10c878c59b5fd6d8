namespace Wemble.Tournaments;

/// <summary>When a contest ends by this clock. The server's decides: where it has said that the contest goes on, it is asked again an hour later.</summary>
sealed class ContestEnd(Run run, Func<DateTimeOffset?> told)
{
    static readonly TimeSpan asksAgainAfter = TimeSpan.FromHours(1);

    DateTimeOffset? goesOnSince;

    public DateTimeOffset? Moment =>
        goesOnSince is { } since && since <= run.Clock.Utc && run.Clock.Utc <= since + asksAgainAfter ? since + asksAgainAfter : told();

    public void GoesOn()
    {
        if (!(run.Clock.Utc < told())) goesOnSince = run.Clock.Utc;
    }

    public void Forget() => goesOnSince = null;
}
