using Wemble.Shop;

namespace Wemble.Meta;

/// <summary>What was paid for and settled after its screen had given up and gone gets its message and its gift here, on a free map or in the shop.</summary>
sealed class LateGoods : Component
{
    readonly MetaStateModel state = MetaContainer.MetaStateModel;

    bool IsMapFree => MetaContainer.MetaGameController is { IsMapSeen: true } && state.IsCalm && MainContainer.PopupManager.Top is null or ShopBundlePopup { IsLeaving: false };

    protected override void Frame()
    {
        if (MainContainer.PurchaseHandler is not { LateSales: [var sale, ..] } handler || !IsMapFree) return;
        handler.LateSales.RemoveAt(0);
        Checkout.Thank(sale, Product.Of(sale.Model.ProductId).Icon);
    }
}
