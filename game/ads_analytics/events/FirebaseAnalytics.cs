namespace Wemble.AdsAnalytics;

/// <summary>Reports to the service Firebase: how often the game is opened, how far the player gets, and what the player buys.</summary>
public static class FirebaseAnalytics
{
    const string StandardPurchaseEvent = "purchase", OwnPurchaseEvent = "InAppPurchase_AboutWemble";

    public static void FirstOpen() => Report("first_app_open");
    public static void AppOpen() => Report("app_open");
    public static void TutorialStart() => Report("tutorial_start");
    public static void TutorialEnd() => Report("tutorial_end");
    public static void LevelStart() => Report("level_start", ("level", MainContainer.MetaInventory.LastLevel));
    public static void LevelUp() => Report("level_up", ("level", MainContainer.MetaInventory.LastLevel));
    public static void AdReward() => Report("ad_reward");

    /// <summary>Reports a purchase as Firebase's standard event for sales, and then as an event of our own.</summary>
    /// <param name="price">The price in toman.</param>
    public static void Purchase(string sku, string analyticType, double price)
    {
        string transaction = $"{sku}_{analyticType}_{price}_{TimeUtil.ToUnixTimestamp(Run.Current.Clock.Utc)}";
        string store = BuildInfo.GetDefault().GetMarketType();

        // The currencies in both events are wrong. Don't correct them: new figures must stay comparable with those of earlier years.
        bool isReported = Report(StandardPurchaseEvent,
            ("item_id", sku), ("item_name", sku), ("value", price), ("currency", "USD"), ("transaction_id", transaction),
            ("item_category", "In App Purchase"), ("item_category2", analyticType), ("affiliation", store));
        if (!isReported) return;  // the second report would fail too

        Report(OwnPurchaseEvent,
            ("item_id", sku), ("item_name", sku), ("value", price), ("currency", "IRR"), ("Purchase_sku", sku),
            ("transaction_id", transaction), ("item_category", "In App Purchase"), ("item_category2", analyticType),
            ("affiliation", store), ("price", price));
    }

    /// <summary>Errors are only logged, so that a failed report never stops the caller.</summary>
    /// <returns>Whether the event was reported.</returns>
    static bool Report(string name, params (string Name, object? Value)[] values)
    {
        try
        {
            string line = string.Join(' ', values.Select(value => $"{value.Name}={value.Value}"));
            Run.Current.Get<EventJournal>().Add(new("Firebase", name, line) { Values = values.Length > 0 ? values : null });
            return true;
        }
        catch (Exception e)
        {
            Run.Current.Note(e.Message);
            return false;
        }
    }
}
