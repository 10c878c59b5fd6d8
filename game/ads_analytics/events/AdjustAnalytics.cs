namespace Wemble.AdsAnalytics;

/// <summary>
/// Reports to the service Adjust, which identifies each kind of event by a token. Only some of the first levels have tokens. The start and
/// the loss of such a level are reported once, and each win of it.
/// </summary>
public static class AdjustAnalytics
{
    /// <summary>Prices of shop items are divided by this number and then reported as "USD".</summary>
    public const float TomanPerDollar = 10000;

    static TrackingEvents Names => TrackingEvents.Current;

    public static void SendEvent(string token)
    {
        Run.Current.Note($"Adjust Token:{token}");
        Send(token);
    }

    public static void SendEventOnce(string token) => Tracker.Adjust.SendEventOnce(token);
    public static bool IsEventSent(string token) => Tracker.Adjust.IsEventSent(token);

    public static void SendPurchaseSuccess() => Send(Names.AdjustPurchaseSuccess);
    public static void SendPurchaseFail() => Send(Names.AdjustPurchaseFail);

    public static void TrackAdjustRevenueEvent(string token, float price, string currency)
    {
        Run.Current.Note($"Adjust Log Price: {price}");
        Run.Current.Note($"Adjust Log: {token}");
        Run.Current.Get<EventJournal>().Add(new(Tracker.Adjust.Service, token, $"{price} {currency}")
        {
            Values = [("revenue", price), ("currency", currency)],
        });
    }

    /// <param name="token">
    /// The product's token. Shop items have one token for the player's first purchase and another for later ones.
    /// </param>
    /// <param name="sku">Not used.</param>
    public static void TrackAdjustRevenueEventBasedOnGame(string token, string sku, float price, bool isFirstPurchase)
    {
        SendPurchaseSuccess();
        if (isFirstPurchase) SendEvent(Names.AdjustFirstPurchase);
        TrackAdjustRevenueEvent(token, price, "USD");
    }

    public static void SendProgressLevel(int level)
    {
        bool isFirstTime = AdjustPref.MarkLevelLoaded(level);
        if (isFirstTime) Send(TokensOf(level)?.Load);
    }

    public static void SendProgressLevelLose(int level)
    {
        bool isFirstTime = AdjustPref.MarkLevelLost(level);
        if (isFirstTime) Send(TokensOf(level)?.Lose);
    }

    public static void SendProgressLevelWin(int level) => Send(TokensOf(level)?.Win);

    static LevelTokens? TokensOf(int level) => Names.AdjustLevels.GetValueOrDefault(level);

    static void Send(string? token)
    {
        if (token != null) Tracker.Adjust.SendEvent(token);
    }
}
