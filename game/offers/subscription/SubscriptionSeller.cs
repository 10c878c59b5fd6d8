using Wemble.AdsAnalytics;
using Wemble.LiveOps;
using Wemble.Shop;

namespace Wemble.Offers;

/// <summary>Sells the subscription card.</summary>
static class SubscriptionSeller
{
    // SAVE: don't change this name, and not the names First and Later in PurchaseEventNames. All are stored with the orders.
    public const string Seller = "subscription";

    /// <summary>The names of Adjust's event for the player's first purchase and for later ones.</summary>
    sealed record PurchaseEventNames(string First, string Later);

    public static PurchaseModel PurchaseOf(ShopItemModel card) => new(card.MarketSku, card.price)
    {
        Goods = SubscriptionLogic.GetPurchaseRewards(),
        Origin = PurchaseOriginType.SubscriptionCard,
        Seller = Seller,
        Data = StoredJson.Write(new PurchaseEventNames(First: card.adjustKey, Later: card.adjustKeySecond)),
    };

    public static void Buy(ShopItemModel card, Action<Sale> bought)
    {
        Checkout.Buy(PurchaseOf(card), bought, OnFailed);

        static void OnFailed(PurchaseError error)
        {
            SaleReports.Failed(error);
            Checkout.ShowDetailedFailure(error);
        }
    }

    /// <summary>Gives the player the subscription card that they have bought, and reports the sale.</summary>
    public static void Settle(Sale sale)
    {
        int price = sale.Model.PriceInToman;
        var eventNames = StoredJson.Read<PurchaseEventNames>(sale.Model.Data)!;
        SubscriptionLogic.ActivateOrProlong();
        SODatabase.NoteOfferBought(tier: PackageValueUtil.FindPackageValue(price), toman: price);
        if (price > 0)
            SaleReports.Paid(sale, "Subscription Card", firstPurchaseEvent: eventNames.First, laterPurchaseEvent: eventNames.Later);
        else
            GameAnalytics.SendPurchaseItemNoneValue(sale.IsFirst);  // reports a card that was free
    }
}
