using Wemble.Inventory;

namespace Wemble.Shop;

/// <summary>A purchase that has succeeded. The game owes the player its goods.</summary>
/// <param name="IsFirst">Whether the player had never paid before.</param>
public sealed record Sale(PurchaseModel Model, Debt OwedGoods, bool IsFirst)
{
    /// <summary>The order that was settled. Null if no money was paid.</summary>
    public Order? Order { get; init; }

    /// <summary>
    /// The goods, which the player owns but hasn't received yet. Show them in a gift box or another reward dialog, or credit them. A seller
    /// that draws its goods by chance replaces these goods when the order is settled.
    /// </summary>
    public Debt OwedGoods { get; set => field = WithProductName(value, Model); } = WithProductName(OwedGoods, Model);

    static Debt WithProductName(Debt debt, PurchaseModel model)
    {
        debt.BoughtAs = Product.Of(model.ProductId).Title;
        return debt;
    }
}
