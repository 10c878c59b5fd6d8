using Wemble.Inventory;
using Wemble.LiveOps;

namespace Wemble.Shop;

/// <summary>
/// Describes a purchase: the product, its price, and everything that is needed to deliver the goods. It is stored with the order, because
/// the order may be settled days later. SAVE: don't change the names.
/// </summary>
public sealed record PurchaseModel(string ProductId, int PriceInToman)
{
    /// <summary>What the player gets when the order is settled. The amounts of infinite rewards are minutes.</summary>
    public IReadOnlyList<RewardItem> Goods { get; init; } = [];

    /// <summary>How analytics reports name the source of the goods. Null if the goods aren't reported.</summary>
    public RewardSource? Source { get; init; }

    /// <summary>Where the purchase belongs in the player's purchase history. Null if it isn't recorded there.</summary>
    public PurchaseOriginType? Origin { get; init; }

    /// <summary>
    /// The kind of the <see cref="Shop.Seller"/> that settles the order. Empty if there is nothing to do but to give the goods.
    /// </summary>
    public string Seller { get; init; } = "";

    /// <summary>Data for the seller. It says what exactly was bought, such as which offer or which season.</summary>
    public string Data { get; init; } = "";

    /// <summary>More data for the seller, which may differ between two purchases of the same thing.</summary>
    public string Circumstances { get; init; } = "";

    /// <summary>Where in the game it was bought, for the reports.</summary>
    public PurchasePageName Page { get; init; }

    /// <summary>
    /// Whether both buy the same thing. The product id isn't enough, because different cards with the same price may share one.
    /// </summary>
    internal bool IsSameAs(PurchaseModel other) => (ProductId, Seller, Data) == (other.ProductId, other.Seller, other.Data);
}
