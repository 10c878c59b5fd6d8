using Wemble.Inventory;

namespace Wemble.Gifts;

/// <summary>The contents of the daily rewards. It is read from content/data/DailyReward.</summary>
public sealed class DailyRewardConfig
{
    /// <summary>The rewards on the cards of the first days. On each of these days, the player gets the first one.</summary>
    public required RewardItem[][] Days { get; set; }

    /// <summary>For the later days: the possible rewards of each card.</summary>
    public required RewardItem[][] Pools { get; set; }

    /// <summary>The boxes along the progress bar.</summary>
    public required DailyRewardProgressItem[] ProgressRewards { get; set; }

    public static DailyRewardConfig Current => Run.Current.Get<Assets>().Load<DailyRewardConfig>("data/DailyReward/DailyRewardConfig")!;
}

/// <summary>A box on the progress bar.</summary>
/// <param name="Day">The number of the daily reward, counted from 1, with which the player reaches the box.</param>
public sealed record DailyRewardProgressItem(int Day, RewardItem[] Items);
