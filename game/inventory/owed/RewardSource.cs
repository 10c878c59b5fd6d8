namespace Wemble.Inventory;

/// <summary>How the credit of a reward is reported: the type of the place and up to three parts of its name.</summary>
public sealed record RewardSource(string ItemType, string Part1, string? Part2 = null, string? Part3 = null)
{
    /// <summary>Infinite hearts are reported in whole hours instead of minutes.</summary>
    public bool CountsHeartHours { get; init; }

    public int AmountOf(RewardType type, int value) => CountsHeartHours && type == RewardType.InfiniteHeart ? value / 60 : value;
}
