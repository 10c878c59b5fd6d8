using Wemble.Host;

namespace Wemble.Foundation;

/// <summary>What the server last said about this player's configuration, readable also offline. SAVE: the key names.</summary>
public static class ABTestRepository
{
    const string HeartCountKey = "core_ab_test_heart_count";
    const int LeastMaxHeart = 4;

    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static bool HasHeartCount() => Prefs.Has(HeartCountKey);
    public static int MaxHeartCount => Math.Max(Prefs.Int(HeartCountKey, LeastMaxHeart), LeastMaxHeart);
    public static void SaveHeartCount(int count) => Prefs.Set(HeartCountKey, count);
    public static void RemoveHeartMax() => Prefs.Delete(HeartCountKey);
}
