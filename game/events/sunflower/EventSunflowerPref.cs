namespace Wemble.Events;

/// <summary>
/// The stored state of the sunflower: whether the event runs, until when, and how many wins it has counted. SAVE: don't change the key
/// names.
/// </summary>
public static class EventSunflowerPref
{
    public const string LastGreetingTimeKey = "event_sunflower_last_time_shown";
    const string ActiveKey = "event_sunflower_active", WinsKey = "event_sunflower_level_pas",
        ActiveTimeKey = "event_sunflower_active_time", FinishedKey = "event_sunflower_finished_time";
    const int MaxWins = 20;  // the event ends before this, but developers can store it

    public static StoredPeriod Period => new("event_sunflower", Prefs.Encrypted, () => [ActiveKey, WinsKey, ActiveTimeKey, FinishedKey]);

    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static bool IsSunflowerActive { get => Prefs.Encrypted.Int(ActiveKey) == 1; set => Write(ActiveKey, value ? 1 : 0); }

    /// <summary>How many levels the player has won since the event began.</summary>
    public static int Wins
    {
        get => Prefs.Encrypted.Int(WinsKey);
        set => Write(WinsKey, Math.Clamp(value, 0, MaxWins));
    }

    /// <summary>
    /// When the event ends, or was planned to end the last time. Null if it has never run. A running event keeps its end even if the server
    /// has shortened the duration meanwhile.
    /// </summary>
    public static DateTimeOffset? FinishedTime
    {
        get
        {
            var maxDuration = new TimeSpan(Math.Max(Period.Length.Ticks, EventSunflowerModel.GetDuration().Ticks));
            return Stored.EndTime(FinishedKey, maxWait: maxDuration, Prefs.Encrypted);
        }
    }

    public static void Begin(DateTimeOffset start, DateTimeOffset end)
    {
        Prefs.Encrypted.Set(ActiveTimeKey, start);
        Prefs.Encrypted.Set(FinishedKey, end);
        IsSunflowerActive = true;
        Wins = 0;
        Period.Begin(start, end);
    }

    /// <summary>
    /// Ends the event. If a wrong clock has ended it too early, the event continues later, unless the sunflower is fully grown.
    /// </summary>
    public static void Finish(bool isFullyGrown)
    {
        if (isFullyGrown) PreventContinuing();
        ClosePeriod();
        IsSunflowerActive = false;
        Wins = 0;
    }

    /// <summary>
    /// Marks the event as over before its period is closed. If the clock turns out to have been wrong, the period is reopened with the same
    /// values, so the event is still over then.
    /// </summary>
    static void PreventContinuing() => IsSunflowerActive = false;

    /// <summary>Closes the period. Its planned end stays stored, because the break before the next event counts from there.</summary>
    static void ClosePeriod()
    {
        var plannedEnd = FinishedTime;
        Period.End();  // deletes the event's values, and with them the planned end
        if (plannedEnd != null) Prefs.Encrypted.Set(FinishedKey, plannedEnd.Value);
    }

    public static void DeleteAllData() => Period.Forget();

    static void Write(string key, int value)
    {
        Prefs.Encrypted.Set(key, value);
        Prefs.Save();
    }
}
