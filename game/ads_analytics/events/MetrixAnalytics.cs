namespace Wemble.AdsAnalytics;

/// <summary>Several things for Metrix at once; what is null is not wanted.</summary>
/// <param name="SortName">The store's name.</param>
public sealed record MetrixEventData(double? Price = null, string? Token = null, bool SendOnce = false, int? LevelNumber = null, string? SortName = null);

/// <summary>Counts events by their slugs, and revenue in rial.</summary>
public static class MetrixAnalytics
{
    const int Rial = 0;

    static TrackingEvents Names => TrackingEvents.Current;

    public static void SendEvent(string slug) => Tracker.Metrix.SendEvent(slug);
    public static void SendEventOnce(string slug) => Tracker.Metrix.SendEventOnce(slug);
    public static bool IsEventSent(string slug) => Tracker.Metrix.IsEventSent(slug);

    public static void SetStoreName(string name) => Run.Current.Get<EventJournal>().Add(new(Tracker.Metrix.Service, "store", name));

    public static void SendRevenueEvent(double price) =>
        Run.Current.Get<EventJournal>().Add(new(Tracker.Metrix.Service, Names.MetrixRevenue, $"{price}") { Values = [("revenue", price), ("currency", Rial)] });

    /// <summary>What a purchase that went well tells: its slug, then its price.</summary>
    public static void SendPurchase(double price, bool isFirstPurchase)
    {
        SendEvent(isFirstPurchase ? Names.MetrixFirstPurchase : Names.MetrixPurchaseSuccess);
        SendRevenueEvent(price);
    }

    public static void SendRepeatedPurchase() => SendEvent(Names.MetrixPurchaseSuccess);
    public static void SendPurchaseFailed() => SendEvent(Names.MetrixPurchaseFailed);

    /// <summary>Only milestones have a slug.</summary>
    public static void SendProgressLevelComplete(int level)
    {
        if (Names.MetrixLevelsWon.TryGetValue(level, out string? milestone)) SendEvent(milestone);
    }
}
