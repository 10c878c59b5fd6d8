using Wemble.Shop;

namespace Wemble.Meta;

/// <summary>What was paid for and settled after its screen had given up and gone gets its message and its gift here, on a free map or in the shop.
/// Whoever left the game right after paying is told when they come back: the goods are there by then.</summary>
sealed class LateGoods : Component
{
    static bool IsFree => MetaContainer.MetaStateModel.IsMapFree || MainContainer.PopupManager.Top is ShopBundlePopup { IsLeaving: false };

    protected override void Frame()
    {
        if (MainContainer.PurchaseHandler is { LateSales: [var sale, ..] } handler && IsFree)
        {
            handler.LateSales.RemoveAt(0);
            Checkout.Thank(sale, Product.Of(sale.Model.ProductId).Icon);
        }
        else if (Run.Get<OrderJournal>().Untold is [var sku, ..] untold && IsFree)
        {
            untold.RemoveAt(0);
            Checkout.Tell(Product.Of(sku).Icon, LocalizationTerms.General.Purchase.Success);
        }
    }
}
