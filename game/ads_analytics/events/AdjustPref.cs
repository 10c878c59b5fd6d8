namespace Wemble.AdsAnalytics;

/// <summary>
/// Remembers which events were already reported, for events that are reported only once in a player's progress. Each Mark method returns
/// true at the first call and false afterwards. SAVE: don't change the key names.
/// </summary>
public static class AdjustPref
{
    public static bool MarkLevelLoaded(int level) => Mark($"adjust_pro_level_{level}");
    public static bool MarkLevelLost(int level) => Mark($"adjust_pro_level_lose_{level}");
    public static bool MarkStartPanelSeen(int level) => Mark($"adjust_tu_level_{level}");
    public static bool MarkTutorialStep(string token) => Mark($"adjust_tu_step_{token}");

    /// <summary>Whether the player has bought anything.</summary>
    public static bool FirstPurchaseCoinSended
    {
        get => Stored.Bool("shop_first_purchase_coin");
        set => Stored.Set("shop_first_purchase_coin", value);
    }

    static bool Mark(string key)
    {
        if (Stored.Bool(key)) return false;
        Stored.Set(key, true);
        return true;
    }
}
