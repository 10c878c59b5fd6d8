namespace Wemble.Foundation;

/// <summary>
/// Stores when a limited time began, for example an hour with free hearts. Setting the clock back doesn't prolong it: the start moves back
/// by the same amount, so that as much time is left as before.
/// </summary>
public sealed class StoredTimer(Run run, ValueStore store, string startKey)
{
    static readonly TimeSpan saveInterval = TimeSpan.FromMinutes(1);

    /// <summary>The key of the time at which <see cref="Start"/> was last read and saved.</summary>
    readonly string seenKey = $"{startKey}_Seen";

    /// <summary>
    /// When the time began, or null if none is running. Reading it also notes the current time, to notice when the clock is set back. That
    /// works because everybody who waits for the end reads it again and again.
    /// </summary>
    public DateTimeOffset? Start
    {
        get
        {
            if (store.Time(startKey) is not { } start) return null;
            var now = run.Clock.Utc;
            var lastSeen = store.Time(seenKey) ?? start;
            if (lastSeen < start) lastSeen = start;
            if (lastSeen <= now && now - lastSeen < saveInterval) return start;  // it is too early to save again

            bool wasClockSetBack = lastSeen > now;
            if (wasClockSetBack)
            {
                start -= lastSeen - now;
                store.Set(startKey, start);
            }
            store.Set(seenKey, now);
            run.Get<Prefs>().Save();
            return start;
        }
    }

    public void Begin(DateTimeOffset start)
    {
        End();
        store.Set(startKey, start);
    }

    public void End()
    {
        store.Delete(startKey);
        store.Delete(seenKey);
    }
}
