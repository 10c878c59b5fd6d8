using Wemble.Shop;

namespace Wemble.Meta;

/// <summary>What was paid for and settled after its screen had given up gets its message and its gift here, when the map is free.</summary>
sealed class LateGoods : Component
{
    protected override void Frame()
    {
        if (MainContainer.PurchaseHandler is not { LateSales: [var sale, ..] } handler || !MetaContainer.MetaStateModel.IsMapFree) return;
        handler.LateSales.RemoveAt(0);
        Checkout.Thank(sale, Product.Of(sale.Model.ProductId).Icon);
    }
}
