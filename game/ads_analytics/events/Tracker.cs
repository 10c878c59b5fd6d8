namespace Wemble.AdsAnalytics;

/// <summary>
/// Reports events to a service that has its own name for each of them. <see cref="SendEventOnce"/> stores that an event was sent, so that
/// it is sent only once in a player's progress.
/// </summary>
/// <param name="SentPrefix">SAVE: the names of these stored values begin with it.</param>
public readonly record struct Tracker(string Service, string SentPrefix)
{
    public static Tracker Adjust => new("Adjust", "AdjustSent");
    public static Tracker Metrix => new("Metrix", "MetrixSent");

    static Prefs Prefs => Run.Current.Get<Prefs>();

    public bool IsEventSent(string id) => Prefs.Has(SentPrefix + id);

    public void SendEvent(string id) => Run.Current.Get<EventJournal>().Add(new(Service, id));

    public void SendEventOnce(string id)
    {
        if (IsEventSent(id)) return;
        SendEvent(id);
        Prefs.Set(SentPrefix + id, 1);
        Prefs.Save();
    }
}
