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
        if (MainContainer.PurchaseHandler is { LateSales: [var sale, ..] } handler && CanShowMessage)
        {
            handler.LateSales.RemoveAt(0);
            Checkout.ShowSuccess(sale, Product.Of(sale.Model.ProductId).Icon);
        }
        // Purchases of an earlier run: their goods are in the stock already, so only the message is shown.
        else if (Run.Get<OrderJournal>().UnannouncedProducts is [var sku, ..] unannounced && CanShowMessage)
        {
            unannounced.RemoveAt(0);
            Checkout.ShowMessage(Product.Of(sku).Icon, LocalizationTerms.General.Purchase.Success);
        }
    }
}
