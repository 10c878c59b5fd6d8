using System.Text.Json;

namespace Wemble.Host;

/// <summary>
/// Stores notices until they are due, and then shows them. A notice is shown only if the game is running when it is due, but the player
/// isn't looking at it. Otherwise it is dropped.
/// </summary>
public sealed class Notices
{
    // SAVE: don't rename, because the schedule is stored under these names.
    const string ScheduleKey = "notices", LastIdKey = "notices_last_id";

    readonly Prefs prefs;
    readonly List<Notice> waiting = [];

    public Notices(Run run)
    {
        prefs = run.Get<Prefs>();
        try
        {
            var stored = JsonSerializer.Deserialize<Notice?[]>(prefs.Text(ScheduleKey, "[]"));
            waiting.AddRange((stored ?? []).OfType<Notice>());
        }
        catch (JsonException e) { run.Note($"The schedule of notices is damaged and begins anew: {e.Message}"); }

        // Drop the notices that were due while the game was closed.
        waiting.RemoveAll(notice => notice.At <= run.Clock.Utc);
    }

    /// <summary>Null if this computer can't show notices.</summary>
    public INoticeBoard? Board { get; set; }

    public IReadOnlyList<Notice> Waiting => waiting;

    /// <returns>The id of the notice, to cancel it. No id is used twice.</returns>
    public int Schedule(string channel, string title, string text, DateTimeOffset at)
    {
        int id = prefs.Int(LastIdKey) + 1;
        prefs.Set(LastIdKey, id);
        waiting.Add(new(id, channel, title, text, at));
        Store();
        return id;
    }

    /// <summary>Removes a notice from the schedule, or from the screen if it is already shown.</summary>
    public void Cancel(int id)
    {
        if (waiting.RemoveAll(notice => notice.Id == id) > 0) Store();
        else Board?.Close(id);
    }

    public void CancelAll()
    {
        waiting.Clear();
        Store();
    }

    /// <summary>Shows the notices that are due. Called in every frame.</summary>
    /// <param name="now">
    /// The time of the computer's clock. The run's clock can't be used, because it stops while the window is hidden.
    /// </param>
    /// <param name="isAway">Whether the player isn't looking at the game. If they are, due notices are dropped.</param>
    public void ShowDue(DateTimeOffset now, bool isAway)
    {
        // PERF: a plain loop, which allocates nothing.
        bool isAnyDue = false;
        foreach (var notice in waiting) isAnyDue |= notice.At <= now;
        if (isAnyDue) ShowAndRemoveDue(now, isAway);
    }

    void ShowAndRemoveDue(DateTimeOffset now, bool isAway)
    {
        var due = waiting.FindAll(notice => notice.At <= now);
        waiting.RemoveAll(due.Contains);
        Store();
        if (!isAway) return;  // a player who is looking at the game needs no reminder

        // Many may be due at once, for example after the computer has slept. Show only the latest of each channel.
        foreach (var channel in due.GroupBy(notice => notice.Channel)) Board?.Show(channel.MaxBy(notice => notice.At)!);
    }

    void Store()
    {
        prefs.Set(ScheduleKey, JsonSerializer.Serialize(waiting));
        prefs.Save();
    }
}
