namespace Wemble.Inventory;

/// <summary>The names under which a credited reward is reported: where the player got it, in up to four parts.</summary>
public sealed record RewardSource(string ItemType, string Part1, string? Part2 = null, string? Part3 = null)
{
    /// <summary>Whether infinite hearts are reported in whole hours instead of minutes.</summary>
    public bool CountsHeartHours { get; init; }

    public int ReportedAmount(RewardType type, int value) => CountsHeartHours && type == RewardType.InfiniteHeart ? value / 60 : value;
}
