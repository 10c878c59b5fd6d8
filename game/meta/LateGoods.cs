using Wemble.Shop;

namespace Wemble.Meta;

/// <summary>What was paid for and settled after its screen had given up and gone gets its message and its gift here, on a free map or in the shop.</summary>
sealed class LateGoods : Component
{
    static bool IsFree => MetaContainer.MetaStateModel.IsMapFree || MainContainer.PopupManager.Top is ShopBundlePopup { IsLeaving: false };

    protected override void Frame()
    {
        if (MainContainer.PurchaseHandler is not { LateSales: [var sale, ..] } handler || !IsFree) return;
        handler.LateSales.RemoveAt(0);
        Checkout.Thank(sale, Product.Of(sale.Model.ProductId).Icon);
    }
}
