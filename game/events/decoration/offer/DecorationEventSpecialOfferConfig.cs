using Wemble.Shop;

namespace Wemble.Events;

/// <summary>Currency for money, for players who lag behind.</summary>
public sealed class DecorationEventSpecialOfferConfig
{
    [Duration] public int specialOfferActiveDaysDuration;
    public List<DecorationEventSpecialOfferCondition> decorationEventSpecialOfferConditions = [];
    public List<ShopItemModel_V2> rewardShopModel = [];

    public static int CurrencyIn(ShopItemModel_V2 package) => package.rewards.FirstOrDefault(reward => reward.type == RewardType.CollectableCurrency)?.value ?? 0;
}

/// <param name="specialOfferActivationDay">From the start of the player's period.</param>
/// <param name="minimumAmountForShowingSpecialOffer">It holds while the balance is at most this.</param>
public sealed record DecorationEventSpecialOfferCondition([property: Duration] int specialOfferActivationDay, int minimumAmountForShowingSpecialOffer, int maximumPlacedItems);
