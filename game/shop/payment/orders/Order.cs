using System.Security.Cryptography;

namespace Wemble.Shop;

/// <summary>How far an order has come. SAVE: the numbers.</summary>
public enum OrderStage
{
    /// <summary>On disk before its store is called. Nobody knows whether the player has paid.</summary>
    Asked,

    /// <summary>Nothing was paid, says the store. But a page may lie open, and some stores don't say which order they speak of: a payment still counts.</summary>
    Left,

    /// <summary>Its receipt is on disk. The goods wait until the store has consumed it, or else it gives the money back.</summary>
    Paid,

    /// <summary>The money is ours for good, and the goods are the player's. No store is asked any more.</summary>
    Consumed,

    /// <summary>Its goods were in a garden that is no more, or that the player has given up for this one.</summary>
    Moved,
}

/// <summary>A purchase from before the gateway is called until its goods are in the ledger. SAVE: the names.</summary>
/// <param name="Token">Names this order at its gateway.</param>
/// <param name="Buyer">Names the player at the stores that know no tokens.</param>
public sealed record Order(PurchaseModel Model, PaymentMethods Gateway, string Token, string Buyer)
{
    /// <summary>Its goods are known by it in the garden: see <see cref="PaidGoods"/>.</summary>
    public string Id { get; init; } = RandomNumberGenerator.GetHexString(16, lowercase: true);

    public OrderStage Stage { get; set; }

    /// <summary>By the player's clock. Orders from before this was kept count from the first start that reads them.</summary>
    public DateTimeOffset? Opened { get; set; }

    /// <summary>When it was first found too old to be paid any more.</summary>
    public DateTimeOffset? SeemsOverSince { get; set; }

    /// <summary>The store's proof of payment. Null also where a token says all.</summary>
    public PurchaseReceiptData? Receipt { get; set; }
}
