using Wemble.Inventory;

namespace Wemble.Events;

/// <summary>A card in its three variants: for everybody, for those who have paid before, and for those who have not.</summary>
public sealed class TreasureConfig
{
    public bool isFree = true;
    public int packageValue;

    public List<RewardItem> normalCardRewards = [], convertedRewards = [], nonConvertedRewards = [];
    public int normalPrice, normalDiscount, normalFinalPrice, convertedPrice, convertedDiscount, convertedFinalPrice, price, discount, finalPrice;
    public string normalSku = "", normalAdjustKey = "", normalAdjustKeySecond = "";
    public string convertedSku = "", convertedAdjustKey = "", convertedAdjustKeySecond = "";
    public string sku = "", adjustKey = "", adjustKeySecond = "";

    public Treasure For(UserGroups groups, bool isConverted) =>
        groups != UserGroups.DifferentForConverted ? new(isFree, normalCardRewards, normalFinalPrice, normalSku, normalAdjustKey, normalAdjustKeySecond)
        : isConverted ? new(isFree, convertedRewards, convertedFinalPrice, convertedSku, convertedAdjustKey, convertedAdjustKeySecond)
        : new(isFree, nonConvertedRewards, finalPrice, sku, adjustKey, adjustKeySecond);

    public bool HasTwoCoinRewards() =>
        new[] { normalCardRewards, convertedRewards, nonConvertedRewards }.Any(rewards => rewards.Count(reward => reward.Type == RewardType.Coin) > 1);
}

/// <summary>A card as this player gets it.</summary>
public sealed record Treasure(bool IsFree, IReadOnlyList<RewardItem> Rewards, int Price, string Sku, string AdjustKey, string AdjustKeySecond)
{
    /// <summary>Which card of which period it is, the period by its start.</summary>
    public int Index { get; init; }
    public long Period { get; init; }
}
