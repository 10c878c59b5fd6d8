using Wemble.Inventory;
using Wemble.Meta;
using Wemble.Shop;
using static Wemble.Host.Parts;

namespace Wemble.Offers;

static class SubscriptionSetup
{
    const FeaturesType Feature = FeaturesType.Subscription;

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<SubscriptionCardPopup>(SubscriptionCardPopup.Path);
        run.Get<MaxHeartLogic>().Register(Feature, SubscriptionLogic.MakeExtraHeart);  // each gift brings an additional heart for the day

        var shop = run.Get<ShopSockets>();
        shop.Sellers.Add(Feature, new(SubscriptionSeller.Seller, SubscriptionSeller.Settle));
        shop.Disablers.Add(Feature, new SubscriptionDisabler());  // for payment gateways that can't sell the card
        shop.Cards.Add(Feature, ShopCard);

        var map = run.Get<MapSockets>();
        map.Built.Add(Feature, root => root.Add(new MaxHeartIncreaseHandler(Feature)));
        map.Built.Add(Feature, root => root.Add(new DisableFeatureBehaviour(Feature)));  // uses the disabler above
        map.Entered.Add(Feature, SubscriptionLogic.RememberToday);

        // MetaPopupWrapper is a new object each time the map opens, so Greet is added each time.
        map.Entered.Add(Feature, () => MetaContainer.MetaPopupWrapper!.OnReadyToShowPopups += Greet);
        map.CoinBadges.Add(Feature, () => Part("claim mark", new ClaimMark()));
    }

    /// <returns>Null if the player has no card and can't buy one.</returns>
    static Component? ShopCard()
    {
        if (SubscriptionLogic.CanBeClaim()) return Part("subscription card", new ShopItemSubscriptionClaim());
        if (SubscriptionLogic.CanBePurchased()) return Part("subscription card", new ShopItemSubscriptionPurchase());
        return null;
    }

    /// <summary>Greets the player with the card's dialog if there is a gift today.</summary>
    static void Greet()
    {
        if (SubscriptionLogic.CanGetDailyReward()) MetaPopupWrapper.RequestToShowPopup(PopupName.SubscriptionCardPopup);
        else MetaPopupWrapper.RemoveRequestedPopup($"{PopupName.SubscriptionCardPopup}");
    }
}
