namespace Wemble.AdsAnalytics;

/// <summary>Moments that are reported once in the life of a garden. True: this is the first time. SAVE: the key names.</summary>
public static class AdjustPref
{
    public static bool MarkLevelLoaded(int level) => Mark($"adjust_pro_level_{level}");
    public static bool MarkLevelLost(int level) => Mark($"adjust_pro_level_lose_{level}");
    public static bool MarkPanelSeen(int level) => Mark($"adjust_tu_level_{level}");
    public static bool MarkTutorialStep(string token) => Mark($"adjust_tu_step_{token}");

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
