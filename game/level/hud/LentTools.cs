using System.Collections.Immutable;

namespace Wemble.Level;

/// <summary>
/// Tools that the player got for a rewarded video. They can be used only in the current level. When the next level opens, the tools that
/// are left are taken back. SAVE: don't change the key names.
/// </summary>
static class LentTools
{
    static readonly ImmutableArray<(RewardType Tool, string Key)> keys =
    [
        (RewardType.Rake, "taken_rake_powerup"),
        (RewardType.Trowel, "taken_trowel_powerup"),
        (RewardType.WaterPipe, "taken_waterpipe_powerup"),
    ];

    static Prefs Prefs => Run.Current.Get<Prefs>();
    static string KeyOf(RewardType tool) => keys.First(pair => pair.Tool == tool).Key;

    public static void Lend(RewardType tool, int count)
    {
        Prefs.Set(KeyOf(tool), Prefs.Int(KeyOf(tool)) + count);
        MainContainer.MetaInventory.Credit(tool, count);
    }

    /// <summary>Called when the player has used a tool. Lent tools are used before the player's own.</summary>
    public static void OnToolUsed(RewardType tool)
    {
        int lentToolsLeft = Prefs.Int(KeyOf(tool));
        if (lentToolsLeft > 0) Prefs.Set(KeyOf(tool), lentToolsLeft - 1);
    }

    /// <summary>Takes the unused lent tools out of the stock. Called when the next level opens.</summary>
    public static void TakeBack()
    {
        foreach (var (tool, key) in keys)
        {
            int lentToolsLeft = Prefs.Int(key);
            if (lentToolsLeft <= 0) continue;
            Prefs.Delete(key);
            MainContainer.MetaInventory.Credit(tool, -lentToolsLeft);
        }
    }
}
