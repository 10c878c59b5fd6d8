namespace Wemble.Shop;

/// <summary>A purchase from before the gateway is called until its goods are in the ledger. SAVE: the names.</summary>
/// <param name="Token">Names this order at its gateway.</param>
/// <param name="Buyer">Names the player at the stores that know no tokens.</param>
public sealed record Order(PurchaseModel Model, PaymentMethods Gateway, string Token, string Buyer)
{
    /// <summary>The gateway's proof of payment, once that was verified.</summary>
    public PurchaseReceiptData? Receipt { get; set; }

    /// <summary>On disk before any consume is sent: a store that says "consumed" then means that the goods are ours to give.</summary>
    public bool IsConsuming { get; set; }
}
