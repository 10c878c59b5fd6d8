using Wemble.LiveOps;
using Wemble.Shop;

namespace Wemble.Passes;

/// <summary>
/// Orders the season's golden ticket, and gives it when it is paid. The order contains the product, because another season may be running
/// when the payment is confirmed.
/// </summary>
static class GoldenTicket
{
    public const string Seller = "season-pass";

    static ShopItemModel_V2 Product => MainContainer.SeasonPassContainer.SeasonPassConfig.SeasonPassPurchaseModel;

    public static PurchaseModel Order() => new(Product.MarketSku, Product.price)
    {
        Origin = PurchaseOriginType.SeasonPass,
        Page = PurchasePageName.MetaSpecialIcon,
        Seller = Seller,
        Data = StoredJson.Write(Product),
    };

    /// <summary>Called when the ticket is paid.</summary>
    public static void Settle(Sale sale)
    {
        SeasonPassLogic.ClaimVip();
        var product = StoredJson.Read<ShopItemModel_V2>(sale.Model.Data) ?? Product;
        SODatabase.NotePurchase(tier: product.itemNumber);
        SeasonPassAnalytics.SeasonPassPurchase(sale, product);
    }
}
