namespace Wemble.AdsAnalytics;

/// <summary>
/// The adverts of one placement. The network doesn't say which one it means, and may say everything again while the next one runs: what it
/// tells is of the one that has opened last, else of the last that was asked for.
/// </summary>
sealed class AdiveryShows(Run run)
{
    enum Stage { Left, Asked, Open }

    sealed class Entry(AdCallbacks callbacks)
    {
        public AdCallbacks Callbacks => callbacks;
        public Stage Stage { get; set; } = Stage.Asked;
        public double OpenedAt { get; set; } = double.MinValue;
    }

    /// <summary>No film is as short as the first, none as long as the second. Only films that end as they open, for tests, are over sooner.</summary>
    const double ShortestSeconds = 8, LongestSeconds = 60;

    const double EchoSeconds = 2;

    readonly List<Entry> entries = [];

    /// <summary>Has earned its reward, or the last film's was told again.</summary>
    Entry? doubtful;

    double openedAt = double.MinValue, earnedAt = double.MinValue;

    double Now => run.Clock.Real;

    Entry? Meant => entries.FindLast(entry => entry.Stage == Stage.Open) ?? entries.FindLast(entry => entry.Stage == Stage.Asked) ?? entries.LastOrDefault();

    public AdCallbacks? Last => entries.LastOrDefault()?.Callbacks;

    public void Add(AdCallbacks asked)
    {
        entries.Add(new(asked));
        openedAt = double.MinValue;
    }

    public void Open()
    {
        if (Now - openedAt < EchoSeconds || entries.FindLast(entry => entry.Stage == Stage.Asked) is not { } next) return;
        PayDoubtful();
        entries.RemoveAll(entry => entry.Stage == Stage.Left);
        (next.Stage, next.OpenedAt) = (Stage.Open, openedAt = Now);
        entries.Remove(next);
        entries.Add(next);
        next.Callbacks.Opened();
    }

    /// <summary>It may be the last film that was left, and this one is watched yet.</summary>
    public void Leave()
    {
        if (Meant is not { Stage: not Stage.Left } left) return;
        left.Stage = Stage.Left;
        left.Callbacks.Closed();
    }

    /// <summary>So soon after the last reward it may be that one again. It is this film's if nothing else is heard of it.</summary>
    public void Earn()
    {
        if (Meant is not { } film) return;
        if (Now - earnedAt >= ShortestSeconds || film.OpenedAt == Now) Pay(film);
        else if (film.OpenedAt > earnedAt) run.Watch(Doubt(film), "a film's reward");
    }

    async Task Doubt(Entry film)
    {
        doubtful = film;
        await Task.Delay(TimeSpan.FromSeconds(LongestSeconds), run.Clock);
        if (doubtful == film) PayDoubtful();
    }

    void PayDoubtful()
    {
        if (doubtful is { Stage: Stage.Open } film) Pay(film);
        doubtful = null;
    }

    void Pay(Entry film)
    {
        if (!entries.Remove(film)) return;
        earnedAt = Now;
        film.Callbacks.Earned();
    }
}
