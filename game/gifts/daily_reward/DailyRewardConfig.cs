using Wemble.Inventory;

namespace Wemble.Gifts;

/// <summary>content/data/DailyReward/.</summary>
public sealed class DailyRewardConfig
{
    /// <summary>The cards of the first claims; the first of each is the one that the player gets.</summary>
    public required RewardItem[][] Days { get; set; }
    public required RewardItem[][] Pools { get; set; }
    public required DailyRewardProgressItem[] ProgressRewards { get; set; }

    public static DailyRewardConfig Current => Run.Current.Get<Assets>().Load<DailyRewardConfig>("data/DailyReward/DailyRewardConfig")!;
}

/// <summary>A box on the bar.</summary>
/// <param name="Day">The claim of a round that reaches it, from 1.</param>
public sealed record DailyRewardProgressItem(int Day, RewardItem[] Items);
