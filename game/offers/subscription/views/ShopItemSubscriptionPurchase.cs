using Wemble.Shop;
using static Wemble.Host.Parts;
using static Wemble.Offers.SubscriptionParts;
using static Wemble.Ui.Kit;

namespace Wemble.Offers;

/// <summary>
/// The subscription card on the shop's shelf, while the player can buy it. A click anywhere on it opens its dialog, where the player buys
/// it.
/// </summary>
sealed class ShopItemSubscriptionPurchase : ShopItem_V2
{
    const float TextWidth = 298;

    static SubscriptionConfig CardConfig => SubscriptionLogic.Config;

    protected override Component Build()
    {
        var card = CardConfig.shopItemModel!;
        var buyButton = Button(Prices.Label(card.MarketSku, card.price), SubscriptionCardPopup.Show)
            .Pad(20, 0).Size(TextWidth - 6, 88).Named(card.MarketSku);
        var content = IsNarrow
            ? NarrowCard(Amounts(CardConfig.purchaseRewardCoins, CardConfig.purchaseInfHeart, 46), buyButton)
            : WideCard(buyButton);
        var discount = card.displayDiscount > 0
            ? DiscountSeal.Wiggling(DiscountText(card.displayDiscount), 124).At(0, 0, -16, IsNarrow ? 74 : -26)
            : null;
        return content.Holding(discount).On(Sky).Tap(SubscriptionCardPopup.Show);
    }

    static LayersBox WideCard(Component buyButton)
    {
        int hearts = MainContainer.MetaInventory.GetMaxHeart();
        return Layers(
            Icon("subscription-card", 280).At(0, 0, dx: 16, dy: 46),
            Row(8, Heart(Digits(hearts), 60), NextArrow(56), Heart(Digits(hearts + CardConfig.dailyMaxHeartAdd), 76))
                .Wide(200).At(0, 1, dx: 64, dy: -30),
            Column(0,
                WhiteText(LocalizationTerms.Shop.Subscription.Title, 38, Night).Size(TextWidth, 56),
                GoldText(LocalizationTerms.Shop.Subscription.Now, 26),
                Amounts(CardConfig.purchaseRewardCoins, CardConfig.purchaseInfHeart, 42),
                Space(height: 6),
                GoldText(LocalizationTerms.Shop.Subscription.Daily, 26),
                Amounts(CardConfig.dailyCoins, CardConfig.dailyInfHeart, 42))
                .Wide(TextWidth).At(1, 0, dx: -18, dy: 20),
            buyButton.At(1, 1, dx: -17, dy: -24)).Size(WideWidth, Height);
    }
}
