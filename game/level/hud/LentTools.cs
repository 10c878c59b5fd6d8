using System.Collections.Immutable;

namespace Wemble.Level;

/// <summary>Tools that a film has brought are for one level: what was not used in it goes back. SAVE: the key names.</summary>
static class LentTools
{
    static readonly ImmutableArray<(RewardType Tool, string Key)> keys =
        [(RewardType.Rake, "taken_rake_powerup"), (RewardType.Trowel, "taken_trowel_powerup"), (RewardType.WaterPipe, "taken_waterpipe_powerup")];

    static Prefs Prefs => Run.Current.Get<Prefs>();
    static string KeyOf(RewardType tool) => keys.First(k => k.Tool == tool).Key;

    public static void Lend(RewardType tool, int count)
    {
        Prefs.Set(KeyOf(tool), Prefs.Int(KeyOf(tool)) + count);
        MainContainer.MetaInventory.Credit(tool, count);
    }

    /// <summary>The lent ones go first.</summary>
    public static void Used(RewardType tool)
    {
        if (Prefs.Int(KeyOf(tool)) is > 0 and var lent) Prefs.Set(KeyOf(tool), lent - 1);
    }

    public static void TakeBack()
    {
        foreach (var (tool, key) in keys)
        {
            if (Prefs.Int(key) is not (> 0 and var lent)) continue;
            Prefs.Delete(key);
            MainContainer.MetaInventory.Credit(tool, -lent);
        }
    }
}
