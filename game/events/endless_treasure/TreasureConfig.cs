using Wemble.Inventory;

namespace Wemble.Events;

/// <summary>
/// A card as the configuration describes it. It has three variants: for all players ("normal"), for players who have paid before
/// ("converted"), and for players who haven't ("nonConverted", or a name without any of these words).
/// </summary>
public sealed class TreasureConfig
{
    public bool isFree = true;
    public int packageValue;

    public List<RewardItem> normalCardRewards = [], convertedRewards = [], nonConvertedRewards = [];
    public int normalPrice, normalDiscount, normalFinalPrice;
    public int convertedPrice, convertedDiscount, convertedFinalPrice;
    public int price, discount, finalPrice;
    public string normalSku = "", normalAdjustKey = "", normalAdjustKeySecond = "";
    public string convertedSku = "", convertedAdjustKey = "", convertedAdjustKeySecond = "";
    public string sku = "", adjustKey = "", adjustKeySecond = "";

    public Treasure CardFor(UserGroups groups, bool isConverted)
    {
        if (groups != UserGroups.DifferentForConverted)
            return new(isFree, normalCardRewards, normalFinalPrice, normalSku, normalAdjustKey, normalAdjustKeySecond);
        if (isConverted)
            return new(isFree, convertedRewards, convertedFinalPrice, convertedSku, convertedAdjustKey, convertedAdjustKeySecond);
        return new(isFree, nonConvertedRewards, finalPrice, sku, adjustKey, adjustKeySecond);
    }

    /// <summary>Whether any variant contains more than one coin reward. A card can show only one.</summary>
    public bool HasTwoCoinRewards() =>
        new[] { normalCardRewards, convertedRewards, nonConvertedRewards }
            .Any(rewards => rewards.Count(reward => reward.Type == RewardType.Coin) > 1);
}

/// <summary>A card with the rewards and the price that it has for this player.</summary>
/// <param name="AdjustKey">The name of Adjust's event if this is the player's first purchase.</param>
/// <param name="AdjustKeySecond">The name of Adjust's event for all later purchases.</param>
public sealed record Treasure(
    bool IsFree, IReadOnlyList<RewardItem> Rewards, int Price, string Sku, string AdjustKey, string AdjustKeySecond)
{
    /// <summary>Which card of the period it is, from 0.</summary>
    public int Index { get; init; }

    /// <summary>When the card's period began, in Unix seconds.</summary>
    public long PeriodStart { get; init; }
}
