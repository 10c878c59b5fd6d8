namespace Wemble.Foundation;

/// <summary>
/// The beginning of a time that is used up as it passes: free hearts for an hour. When the clock is set back, as much is left as was left
/// when it was last looked at: neither more nor less.
/// </summary>
public sealed class StoredTimer(Run run, ValueStore store, string startKey)
{
    static readonly TimeSpan betweenNotes = TimeSpan.FromMinutes(1);

    readonly string seenKey = $"{startKey}_Seen";

    /// <summary>Null while none runs. Whoever waits for its end looks again and again.</summary>
    public DateTimeOffset? Start
    {
        get
        {
            if (store.Time(startKey) is not { } start) return null;
            var now = run.Clock.Utc;
            var seen = store.Time(seenKey) is { } last && last > start ? last : start;
            if (seen <= now && now - seen < betweenNotes) return start;
            if (seen > now) store.Set(startKey, start -= seen - now);
            store.Set(seenKey, now);
            run.Get<Prefs>().Save();
            return start;
        }
    }

    public void Begin(DateTimeOffset at)
    {
        End();
        store.Set(startKey, at);
    }

    public void End()
    {
        store.Delete(startKey);
        store.Delete(seenKey);
    }
}
