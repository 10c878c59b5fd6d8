namespace Wemble.AdsAnalytics;

/// <summary>
/// Stores values that reports need: on which screen the player is, why the player went to the shop, and how many videos were rewarded.
/// SAVE: don't change the key names.
/// </summary>
public static class AnalyticsPref
{
    const string HeartKey = "analytics_video_heart_count", DoubleCoinKey = "analytics_video_level_double_count";
    const string LocationKey = "last_game_location", TriggerKey = "last_game_trigger";
    const string PurchaseLocationKey = "analytics_prev_game_location", SinkSourceKey = "analytics_sink_source_loc";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static string GetLastLocation() => Prefs.Text(LocationKey, GameAnalytics.LocationMap);
    public static string GetLastTrigger() => Prefs.Text(TriggerKey);

    /// <summary>The screen that reports of purchases name: the current one or, in the shop, the one from which it was opened.</summary>
    public static string GetPreviousLocation() => Prefs.Text(PurchaseLocationKey, GameAnalytics.LocationMap);

    /// <summary>Stores on which screen the player is now.</summary>
    public static void SaveLastLocation(string newLocation)
    {
        // Purchases in the shop are reported with the screen from which the player came.
        string locationBefore = GetLastLocation();
        bool isShopOpened = newLocation == GameAnalytics.LocationShopVisit && locationBefore.Length > 0;
        string purchaseLocation = isShopOpened ? locationBefore : newLocation;

        Stored.Set(PurchaseLocationKey, purchaseLocation);
        Stored.Set(LocationKey, newLocation);
    }

    public static void SavePreviousLocation(string location) => Stored.Set(PurchaseLocationKey, location);
    public static void SaveLastTrigger(string trigger) => Stored.Set(TriggerKey, trigger);

    /// <summary>
    /// Called when the player taps on something that costs coins. If the shop opens because the player has too few, the report of that
    /// visit names the trigger and the location.
    /// </summary>
    public static void SaveLastTrigger(string trigger, string location)
    {
        SaveLastTrigger(trigger);
        SaveLastLocation(location);
    }

    /// <summary>How many videos the player has watched for a heart.</summary>
    public static int VideoHeartCount { get => Stored.Count(HeartKey); set => Stored.SetCount(HeartKey, value); }

    /// <summary>How many videos the player has watched to double the coins of a win.</summary>
    public static int LevelDoubleCoinCount { get => Stored.Count(DoubleCoinKey); set => Stored.SetCount(DoubleCoinKey, value); }

    // Spare: no report uses this location.
    public static string GetSinkSourceLocation() => Prefs.Text(SinkSourceKey, "Default");
    public static void SaveSinkSourceLocation(string location) => Stored.Set(SinkSourceKey, location);
}
