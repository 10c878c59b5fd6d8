using Wemble.Inventory;
using Wemble.LiveOps;

namespace Wemble.Shop;

/// <summary>
/// What is bought, with all that is needed to deliver it: it is stored with the order, which may be settled days later.
/// SAVE: the names.
/// </summary>
public sealed record PurchaseModel(string ProductId, int PriceInToman)
{
    /// <summary>Go into the ledger when the order is settled. Infinite kinds count minutes.</summary>
    public IReadOnlyList<RewardItem> Goods { get; init; } = [];

    /// <summary>How the goods are reported as they land; null: not at all.</summary>
    public RewardSource? Source { get; init; }

    /// <summary>Of the record in the history of purchases; null: none is written.</summary>
    public PurchaseOriginType? Origin { get; init; }

    /// <summary>The kind of the <see cref="Shop.Seller"/> who is told; empty: the goods are all.</summary>
    public string Seller { get; init; } = "";

    /// <summary>The seller's own: which offer, which season.</summary>
    public string Data { get; init; } = "";

    /// <summary>The seller's own too, for what may differ between two orders of the same thing.</summary>
    public string Circumstances { get; init; } = "";

    /// <summary>Where it was bought, for the reports.</summary>
    public PurchasePageName Page { get; init; }

    /// <summary>Cards of one price may share a product id: that alone doesn't say what is bought.</summary>
    internal bool IsSameAs(PurchaseModel other) => (ProductId, Seller, Data) == (other.ProductId, other.Seller, other.Data);
}
