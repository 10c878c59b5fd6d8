namespace Wemble.Shop;

/// <summary>Settles what the stall, the coin list and the lose dialog sell.</summary>
static class ShopSeller
{
    // SAVE: the kinds, and the names of the details.
    public const string Kind = "shop", OlderKind = "coin-list";

    public sealed record Details(int Tier, string Cart, string FirstToken, string LaterToken);

    public static void Settle(Sale sale)
    {
        var details = StoredJson.Read<Details>(sale.Model.Data)!;
        SODatabase.NotePurchase(details.Tier);
        SaleReports.Paid(sale, details.Cart, details.FirstToken, details.LaterToken);
        if (sale.Model.Seller == Kind) ShopReports.Succeeded(sale.Model);
        Run.Current.Note("consume success: ");
    }
}
