using Wemble.Shop;
using static Wemble.Host.Parts;
using static Wemble.Offers.SubscriptionParts;
using static Wemble.Ui.Kit;

namespace Wemble.Offers;

/// <summary>The card on the shop's shelf while it can be bought. All of it leads to its dialog.</summary>
sealed class ShopItemSubscriptionPurchase : ShopItem_V2
{
    const float Words = 298;

    static SubscriptionConfig Terms => SubscriptionLogic.Config;

    protected override Component Build()
    {
        var card = Terms.shopItemModel!;
        var buy = Button(Prices.Label(card.MarketSku, card.price), SubscriptionCardPopup.Show).Pad(20, 0).Size(Words - 6, 88).Named(card.MarketSku);
        return (IsNarrow ? Narrow(Amounts(Terms.purchaseRewardCoins, Terms.purchaseInfHeart, 46), buy) : Wide(buy))
            .Holding(card.displayDiscount > 0 ? DiscountSeal.Wiggling(Saving(card.displayDiscount), 124).At(0, 0, -16, IsNarrow ? 74 : -26) : null)
            .On(Sky).Tap(SubscriptionCardPopup.Show);
    }

    static LayersBox Wide(Component buy)
    {
        int hearts = MainContainer.MetaInventory.GetMaxHeart();
        return Layers(
            Icon("subscription-card", 280).At(0, 0, 16, 46),
            Row(8, Heart(Digits(hearts), 60), NextArrow(56), Heart(Digits(hearts + Terms.dailyMaxHeartAdd), 76)).Wide(200).At(0, 1, 64, -30),
            Column(0,
                WhiteText(LocalizationTerms.Shop.Subscription.Title, 38, Night).Size(Words, 56),
                Over(LocalizationTerms.Shop.Subscription.Now, 26), Amounts(Terms.purchaseRewardCoins, Terms.purchaseInfHeart, 42),
                Space(height: 6),
                Over(LocalizationTerms.Shop.Subscription.Daily, 26), Amounts(Terms.dailyCoins, Terms.dailyInfHeart, 42)).Wide(Words).At(1, 0, -18, 20),
            buy.At(1, 1, -17, -24)).Size(WideWidth, Height);
    }
}
