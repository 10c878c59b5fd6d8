namespace Wemble.Shop;

/// <summary>Settles the orders of the shop, of the older coin list, and of the dialog that opens when a level is lost.</summary>
static class ShopSeller
{
    // SAVE: each order is stored with one of these kinds. Don't change them, nor the names in the details.
    public const string Kind = "shop", CoinListKind = "coin-list";

    /// <summary>Stored with the order as its <see cref="PurchaseModel.Data"/>.</summary>
    /// <param name="Tier">The buyer tier that the player reaches with this purchase.</param>
    /// <param name="Cart">The kind of product, for the reports.</param>
    /// <param name="FirstToken">The name of Adjust's event if it is the player's first purchase.</param>
    /// <param name="LaterToken">The name of Adjust's event for all later purchases.</param>
    public sealed record Details(int Tier, string Cart, string FirstToken, string LaterToken);

    /// <summary>Updates the player's buyer tier, and reports the purchase to the analytics services.</summary>
    public static void Settle(Sale sale)
    {
        var details = StoredJson.Read<Details>(sale.Model.Data)!;
        bool isShopItem = sale.Model.Seller == Kind;  // otherwise it was bought in the older coin list
        SODatabase.NotePurchase(details.Tier);

        // Adjust is an analytics service. It gets the prices of shop items in dollars, and those of the coin list in toman.
        SaleReports.Paid(sale, details.Cart,
            firstPurchaseEvent: details.FirstToken, laterPurchaseEvent: details.LaterToken, sendsDollarsToAdjust: isShopItem);
        if (isShopItem) ShopReports.Succeeded(sale.Model);
        Run.Current.Note(SaleReports.SuccessLogLine);
    }
}
