namespace Wemble.AdsAnalytics;

/// <summary>
/// The adverts of one placement whose end has not been told. The network doesn't say which one it means: it is the last that has
/// opened, else the last that was asked for. The same news a moment later is a repetition, and means none.
/// </summary>
sealed class AdiveryShows(Run run)
{
    sealed class Entry(AdCallbacks callbacks)
    {
        public AdCallbacks Callbacks => callbacks;
        public bool HasOpened { get; set; }
    }

    const double RepetitionSeconds = 2;

    readonly List<Entry> entries = [];
    readonly Dictionary<string, double> toldAt = [];

    public AdCallbacks? Last => entries.LastOrDefault()?.Callbacks;

    public void Add(AdCallbacks asked)
    {
        entries.Add(new(asked));
        toldAt.Clear();
    }

    public AdCallbacks? Open()
    {
        if (!IsNews("opened") || entries.FindLast(entry => !entry.HasOpened) is not { } next) return null;
        next.HasOpened = true;
        entries.Remove(next);
        entries.Add(next);
        return next.Callbacks;
    }

    public AdCallbacks? End()
    {
        if (!IsNews("ended") || (entries.FindLast(entry => entry.HasOpened) ?? entries.LastOrDefault()) is not { } ended) return null;
        entries.Remove(ended);
        return ended.Callbacks;
    }

    bool IsNews(string what)
    {
        double before = toldAt.GetValueOrDefault(what, double.MinValue);
        toldAt[what] = run.Clock.Real;
        return run.Clock.Real - before > RepetitionSeconds;
    }
}
