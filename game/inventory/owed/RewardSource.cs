namespace Wemble.Inventory;

/// <summary>The names under which a credited reward is reported: where the player got it, in up to four parts.</summary>
public sealed record RewardSource(string ItemType, string Part1, string? Part2 = null, string? Part3 = null)
{
    /// <summary>Whether infinite hearts are reported in whole hours instead of minutes.</summary>
    public bool CountsHeartHours { get; init; }

    /// <summary>The same for infinite boosters.</summary>
    public bool CountsBoosterHours { get; init; }

    /// <summary>
    /// Reports that the player has got a reward. ItemType and the parts say where the player got it, for example "Misc", "Ads", "LevelWin".
    /// </summary>
    internal void ReportToAnalytics(RewardItem reward)
    {
        bool isInHours = reward.Type == RewardType.InfiniteHeart ? CountsHeartHours : CountsBoosterHours && reward.IsInfiniteForMinutes;
        int amount = isInHours ? reward.Value / 60 : reward.Value;
        AnalyticsSourceSink.Source(Currencies.Of(reward.Type), amount, ItemType, Part1, Part2, Part3);
    }
}
