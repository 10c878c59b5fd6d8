using System.Text.Json;

namespace Wemble.Host;

/// <summary>
/// The schedule of notices, kept with the stored values. One is shown only if it falls due while the game runs out of sight;
/// the others are dropped. No id is used twice.
/// </summary>
public sealed class Notices
{
    // SAVE: the names.
    const string ScheduleKey = "notices", LastIdKey = "notices_last_id";

    readonly Prefs prefs;
    readonly List<Notice> waiting = [];

    public Notices(Run run)
    {
        prefs = run.Get<Prefs>();
        try { waiting.AddRange((JsonSerializer.Deserialize<Notice?[]>(prefs.Text(ScheduleKey, "[]")) ?? []).OfType<Notice>()); }
        catch (JsonException e) { run.Note($"The schedule of notices is damaged and begins anew: {e.Message}"); }
        // These fell due while the game was closed.
        waiting.RemoveAll(notice => notice.At <= run.Clock.Utc);
    }

    /// <summary>Null: this machine shows none.</summary>
    public INoticeBoard? Board { get; set; }

    public IReadOnlyList<Notice> Waiting => waiting;

    public int Schedule(string channel, string title, string text, DateTimeOffset at)
    {
        int id = prefs.Int(LastIdKey) + 1;
        prefs.Set(LastIdKey, id);
        waiting.Add(new(id, channel, title, text, at));
        Keep();
        return id;
    }

    /// <summary>Whether it waits or is shown.</summary>
    public void Cancel(int id)
    {
        if (waiting.RemoveAll(notice => notice.Id == id) > 0) Keep();
        else Board?.Close(id);
    }

    public void CancelAll()
    {
        waiting.Clear();
        Keep();
    }

    /// <summary>Of several that fell due at once, as after the machine slept, the newest of each channel is shown.</summary>
    /// <param name="now">By the calendar: the run's clock stands while the window is hidden.</param>
    /// <param name="isAway">The player doesn't look at the game.</param>
    public void Tend(DateTimeOffset now, bool isAway)
    {
        // PERF: asked in every frame, so without garbage.
        bool isAnyDue = false;
        foreach (var notice in waiting) isAnyDue |= notice.At <= now;
        if (isAnyDue) TakeDue(now, isAway);
    }

    void TakeDue(DateTimeOffset now, bool isAway)
    {
        var due = waiting.FindAll(notice => notice.At <= now);
        waiting.RemoveAll(due.Contains);
        Keep();
        if (!isAway) return;
        foreach (var channel in due.GroupBy(notice => notice.Channel)) Board?.Show(channel.MaxBy(notice => notice.At)!);
    }

    void Keep()
    {
        prefs.Set(ScheduleKey, JsonSerializer.Serialize(waiting));
        prefs.Save();
    }
}
