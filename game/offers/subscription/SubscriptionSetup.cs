using Wemble.Inventory;
using Wemble.Meta;
using Wemble.Shop;
using static Wemble.Host.Parts;

namespace Wemble.Offers;

static class SubscriptionSetup
{
    const FeaturesType Me = FeaturesType.Subscription;

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<SubscriptionCardPopup>(SubscriptionCardPopup.Path);
        run.Get<MaxHeartLogic>().Register(Me, SubscriptionLogic.MakeBonus);

        var shop = run.Get<ShopSockets>();
        shop.Sellers.Add(Me, new(SubscriptionSeller.Kind, SubscriptionSeller.Settle));
        shop.Disablers.Add(Me, new SubscriptionDisabler());
        shop.Cards.Add(Me, ShopCard);

        var map = run.Get<MapSockets>();
        map.Built.Add(Me, root => root.Add(new MaxHeartIncreaseHandler(Me)));
        map.Built.Add(Me, root => root.Add(new DisableFeatureBehaviour(Me)));
        map.Entered.Add(Me, SubscriptionLogic.NoteDay);
        map.Entered.Add(Me, () => MetaContainer.MetaPopupWrapper!.OnReadyToShowPopups += Greet);
        map.CoinBadges.Add(Me, () => Part("claim mark", new ClaimMark()));
    }

    static Component? ShopCard() => SubscriptionLogic.CanBeClaim() ? Part("subscription card", new ShopItemSubscriptionClaim())
        : SubscriptionLogic.CanBePurchased() ? Part("subscription card", new ShopItemSubscriptionPurchase()) : null;

    static void Greet()
    {
        if (SubscriptionLogic.CanGetDailyReward()) MetaPopupWrapper.RequestToShowPopup(PopupName.SubscriptionCardPopup);
        else MetaPopupWrapper.RemoveRequestedPopup($"{PopupName.SubscriptionCardPopup}");
    }
}
