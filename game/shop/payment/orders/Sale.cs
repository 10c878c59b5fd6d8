using Wemble.Inventory;

namespace Wemble.Shop;

/// <summary>A settled order. <c>IsFirst</c>: the player had never paid before.</summary>
public sealed record Sale(PurchaseModel Model, Debt Debt, bool IsFirst)
{
    /// <summary>Closed by now. Null: no money was asked for.</summary>
    public Order? Order { get; init; }

    /// <summary>Its goods, owed already: hand it to a reward dialog, or credit it. A seller who draws them only at settling puts them here.</summary>
    public Debt Debt { get; set => field = Named(value, Model); } = Named(Debt, Model);

    static Debt Named(Debt debt, PurchaseModel model)
    {
        debt.BoughtAs = Product.Of(model.ProductId).Title;
        return debt;
    }
}
