using System.Security.Cryptography;

namespace Wemble.Shop;

/// <summary>A purchase from before the gateway is called until its goods are in the ledger. SAVE: the names.</summary>
/// <param name="Token">Names this order at its gateway.</param>
/// <param name="Buyer">Names the player at the stores that know no tokens.</param>
public sealed record Order(PurchaseModel Model, PaymentMethods Gateway, string Token, string Buyer)
{
    /// <summary>Its goods are known by it in the garden: see <see cref="PaidGoods"/>.</summary>
    public string Id { get; init; } = RandomNumberGenerator.GetHexString(16, lowercase: true);

    /// <summary>By the player's clock. Orders from before this was kept count from the first start that reads them.</summary>
    public DateTimeOffset? Opened { get; set; }

    /// <summary>When it was first found too old to be paid any more.</summary>
    public DateTimeOffset? SeemsOverSince { get; set; }

    /// <summary>The store's proof of payment: on disk as soon as it is known. Null also where a token says all.</summary>
    public PurchaseReceiptData? Receipt { get; set; }

    /// <summary>On disk before any consume is sent: a store that says "consumed" then means that the goods are ours to give.</summary>
    public bool IsConsuming { get; set; }

    /// <summary>Its goods were in a garden that is no more, or that the player has given up for this one. No store is asked again.</summary>
    public bool IsPaid { get; init; }

    /// <summary>The gateway took it for paid, and its store has not said yet how it stands.</summary>
    public bool SeemsPaid { get; set; }

    /// <summary>The player came back from the browser without paying. The page may still lie open there.</summary>
    public bool IsCancelled { get; set; }
}
