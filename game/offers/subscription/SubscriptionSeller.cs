using Wemble.AdsAnalytics;
using Wemble.LiveOps;
using Wemble.Shop;

namespace Wemble.Offers;

static class SubscriptionSeller
{
    // SAVE: the kind of its orders, and the names of the tokens.
    public const string Kind = "subscription";

    sealed record Tokens(string First, string Later);

    public static PurchaseModel PurchaseOf(ShopItemModel card) => new(card.MarketSku, card.price)
    {
        Goods = SubscriptionLogic.GetPurchaseRewards(), Origin = PurchaseOriginType.SubscriptionCard,
        Seller = Kind, Data = StoredJson.Write(new Tokens(card.adjustKey, card.adjustKeySecond)),
    };

    public static void Buy(ShopItemModel card, Action<Sale> bought) => Checkout.Buy(PurchaseOf(card), bought, error =>
    {
        SaleReports.Failed(error);
        Checkout.ShowFailureOrDoubt(error);
    });

    public static void Settle(Sale sale)
    {
        int price = sale.Model.PriceInToman;
        var tokens = StoredJson.Read<Tokens>(sale.Model.Data)!;
        SubscriptionLogic.ActivateOrProlong();
        SODatabase.NoteOfferBought(PackageValueUtil.FindPackageValue(price), price);
        if (price > 0) SaleReports.Paid(sale, "Subscription Card", tokens.First, tokens.Later);
        else GameAnalytics.SendPurchaseItemNoneValue(sale.IsFirst);
    }
}
