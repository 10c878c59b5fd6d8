using Wemble.Shop;

namespace Wemble.Meta;

/// <summary>
/// Tells the player about purchases that were completed only after the dialog that sold them had closed, or the game had ended. It waits
/// until the map is free or the shop is on top.
/// </summary>
sealed class LateGoods : Component
{
    static bool CanShowMessage =>
        MetaContainer.MetaStateModel.IsMapFree || MainContainer.PopupManager.Top is ShopBundlePopup { IsClosing: false };

    /// <summary>Shows the message for one purchase that the player hasn't been told about yet.</summary>
    protected override void Frame()
    {
        var unseenSales = MainContainer.PurchaseHandler?.UnseenSales;
        if (unseenSales is { Count: > 0 } && CanShowMessage)
        {
            var sale = unseenSales[0];
            unseenSales.RemoveAt(0);
            Checkout.ShowSuccess(sale, Product.Of(sale.Model.ProductId).Icon);  // also opens a gift box with the goods
            return;
        }

        // The last run of the game may have ended before it showed the message. The goods are in the stock already.
        var unseenProducts = Run.Get<OrderJournal>().UnseenProductsOfLastRun;
        if (unseenProducts.Count == 0 || !CanShowMessage) return;
        string productId = unseenProducts[0];
        unseenProducts.RemoveAt(0);
        Checkout.ShowMessage(Product.Of(productId).Icon, LocalizationTerms.General.Purchase.Success);
    }
}
