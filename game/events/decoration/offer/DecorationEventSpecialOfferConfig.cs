using Wemble.Shop;

namespace Wemble.Events;

/// <summary>The special offer, which sells the event's currency to players who have placed few decorations.</summary>
public sealed class DecorationEventSpecialOfferConfig
{
    /// <summary>How many days the offer stays open.</summary>
    [Duration] public int specialOfferActiveDaysDuration;
    public List<DecorationEventSpecialOfferCondition> decorationEventSpecialOfferConditions = [];
    public List<ShopItemModel_V2> rewardShopModel = [];

    /// <summary>How much of the event's currency the package contains.</summary>
    public static int CurrencyIn(ShopItemModel_V2 package) =>
        package.rewards.FirstOrDefault(reward => reward.type == RewardType.CollectableCurrency)?.value ?? 0;
}

/// <summary>The offer opens if a player meets one of these conditions.</summary>
/// <param name="specialOfferActivationDay">How many days after the start of the player's period the offer can open.</param>
/// <param name="minimumAmountForShowingSpecialOffer">
/// The most currency that the player may have. In spite of its name, this isn't a minimum.
/// </param>
/// <param name="maximumPlacedItems">The most decorations that the player may have placed.</param>
public sealed record DecorationEventSpecialOfferCondition(
    [property: Duration] int specialOfferActivationDay, int minimumAmountForShowingSpecialOffer, int maximumPlacedItems);
