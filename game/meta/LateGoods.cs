using Wemble.Shop;

namespace Wemble.Meta;

/// <summary>
/// Thanks the player for purchases that were settled too late: the dialog that sold them had closed, or the game had ended.
/// It waits until the map is free or the shop is on top.
/// </summary>
sealed class LateGoods : Component
{
    static bool CanShowMessage =>
        MetaContainer.MetaStateModel.IsMapFree || MainContainer.PopupManager.Top is ShopBundlePopup { IsLeaving: false };

    /// <summary>Shows a message for one purchase that was settled too late, and removes it from the list.</summary>
    protected override void Frame()
    {
        var lateSales = MainContainer.PurchaseHandler?.LateSales;
        if (lateSales is { Count: > 0 } && CanShowMessage)
        {
            var sale = lateSales[0];
            lateSales.RemoveAt(0);
            Checkout.ShowSuccess(sale, Product.Of(sale.Model.ProductId).Icon);
            return;
        }

        // Purchases of an earlier run: their goods are in the stock already, so only the message is shown.
        var unseenProducts = Run.Get<OrderJournal>().UnseenProductsOfLastRun;
        if (unseenProducts.Count == 0 || !CanShowMessage) return;
        string productId = unseenProducts[0];
        unseenProducts.RemoveAt(0);
        Checkout.ShowMessage(Product.Of(productId).Icon, LocalizationTerms.General.Purchase.Success);
    }
}
