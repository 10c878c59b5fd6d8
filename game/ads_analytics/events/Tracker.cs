namespace Wemble.AdsAnalytics;

/// <summary>A service that counts events by names of its own, some of them once in the life of a garden. SAVE: the prefix.</summary>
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
