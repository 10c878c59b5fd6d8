using Wemble.Host;

namespace Wemble.AdsAnalytics;

/// <summary>Moments that are reported once in the life of an installation. True: this is the first time. SAVE: the key names.</summary>
public static class AdjustPref
{
    public static bool MarkLevelLoaded(int level) => Mark($"adjust_pro_level_{level}");
    public static bool MarkLevelLost(int level) => Mark($"adjust_pro_level_lose_{level}");
    public static bool MarkPanelSeen(int level) => Mark($"adjust_tu_level_{level}");
    public static bool MarkTutorialStep(string token) => Mark($"adjust_tu_step_{token}");

    public static bool FirstPurchaseCoinSended
    {
        get => Run.Current.Get<Prefs>().Int("shop_first_purchase_coin") == 1;
        set
        {
            Run.Current.Get<Prefs>().Set("shop_first_purchase_coin", value ? 1 : 0);
            Run.Current.Get<Prefs>().Save();
        }
    }

    static bool Mark(string key)
    {
        var prefs = Run.Current.Get<Prefs>();
        if (prefs.Int(key) == 1) return false;
        prefs.Set(key, 1);
        prefs.Save();
        return true;
    }
}
