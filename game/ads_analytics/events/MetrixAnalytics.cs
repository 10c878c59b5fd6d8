namespace Wemble.AdsAnalytics;

/// <summary>Several reports for Metrix that are sent with one call. Those that are null aren't sent.</summary>
/// <param name="Token">The slug of an event.</param>
/// <param name="SendOnce">Whether the event is sent only once in a player's progress.</param>
/// <param name="LevelNumber">A level that the player has won.</param>
/// <param name="SortName">The store's name.</param>
public sealed record MetrixEventData(double? Price = null, string? Token = null, bool SendOnce = false, int? LevelNumber = null,
    string? SortName = null)
{
    public static MetrixEventData OfStore(string name) => new(SortName: name);
}

/// <summary>
/// Reports to the service Metrix, which identifies each kind of event by a slug. Prices are sent in toman, although the currency is given
/// as rial.
/// </summary>
public static class MetrixAnalytics
{
    /// <summary>Metrix's number for the currency.</summary>
    const int Rial = 0;

    static TrackingEvents Names => TrackingEvents.Current;

    public static void SendEvent(string slug) => Tracker.Metrix.SendEvent(slug);
    public static void SendEventOnce(string slug) => Tracker.Metrix.SendEventOnce(slug);
    public static bool IsEventSent(string slug) => Tracker.Metrix.IsEventSent(slug);

    public static void SetStoreName(string name) => Run.Current.Get<EventJournal>().Add(new(Tracker.Metrix.Service, "store", name));

    public static void SendRevenueEvent(double price) =>
        Run.Current.Get<EventJournal>().Add(new(Tracker.Metrix.Service, Names.MetrixRevenue, $"{price}")
        {
            Values = [("revenue", price), ("currency", Rial)],
        });

    public static void SendPurchase(double price, bool isFirstPurchase)
    {
        SendEvent(isFirstPurchase ? Names.MetrixFirstPurchase : Names.MetrixPurchaseSuccess);
        SendRevenueEvent(price);
    }

    public static void SendFreePurchase() => SendEvent(Names.MetrixPurchaseSuccess);
    public static void SendPurchaseFailed() => SendEvent(Names.MetrixPurchaseFailed);

    /// <summary>Reports a won level. Only some levels have a slug, and the others aren't reported.</summary>
    public static void SendProgressLevelComplete(int level)
    {
        if (Names.MetrixLevelsWon.TryGetValue(level, out string? slug)) SendEvent(slug);
    }
}
