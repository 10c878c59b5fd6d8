using System.Security.Cryptography;

namespace Wemble.Shop;

/// <summary>How far an order has come. SAVE: don't change the numbers.</summary>
public enum OrderStage
{
    /// <summary>The order is saved, and the store is asked to charge the player. Nobody knows yet whether the player has paid.</summary>
    PaymentUnknown,

    /// <summary>
    /// The store says that the player hasn't paid. This may still change, because the payment page may be open, and some stores don't say
    /// which order they mean.
    /// </summary>
    Unpaid,

    /// <summary>
    /// The player has paid, and the receipt is saved. The goods are given when the store has consumed the payment. A payment that is never
    /// consumed is refunded.
    /// </summary>
    Paid,

    /// <summary>
    /// The store has consumed the payment. It can't be refunded any more, so the goods must be given. No store is asked again.
    /// </summary>
    Consumed,

    /// <summary>
    /// The goods were already given, but the garden that had them was erased or given up for the current one. They are given again, and no
    /// store is asked.
    /// </summary>
    GiveGoodsAgain,
}

/// <summary>
/// A purchase, from the moment before the store is asked for the payment until the goods are given. SAVE: don't change the names.
/// </summary>
/// <param name="Token">Identifies this order at its gateway. Empty if the store knows no such tokens.</param>
/// <param name="Buyer">Identifies the player at stores that know no order tokens.</param>
public sealed record Order(PurchaseModel Model, PaymentMethods Gateway, string Token, string Buyer)
{
    /// <summary>Identifies the order's goods in the garden's list of <see cref="PaidGoods"/>.</summary>
    public string Id { get; init; } = RandomNumberGenerator.GetHexString(16, lowercase: true);

    public OrderStage Stage { get; set; }

    /// <summary>
    /// When the order was created, by the player's clock. Null in old saves. Then it is set when the order's age is first needed.
    /// </summary>
    public DateTimeOffset? Opened { get; set; }

    /// <summary>When the order was first found to be too old to be paid. See <see cref="OrderJournal"/>.</summary>
    public DateTimeOffset? SeemsOverSince { get; set; }

    /// <summary>The store's proof of payment. Null until the player has paid, and at stores that need only the token.</summary>
    public PurchaseReceiptData? Receipt { get; set; }
}
