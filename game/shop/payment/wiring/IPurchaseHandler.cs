namespace Wemble.Shop;

/// <summary>
/// The part of a gateway that charges the player and consumes payments. It stores nothing itself: the token and the receipt are in the
/// order. Not to be confused with <see cref="PurchaseHandler"/>, which sells through the gateways.
/// </summary>
public interface IPurchaseHandler : IGatewayPart
{
    /// <summary>Makes a token that identifies a new order at the store. Empty if the store knows no such tokens.</summary>
    string NewToken();

    /// <summary>Lets the player pay for the order.</summary>
    /// <returns>
    /// The store's first reply. <see cref="PaymentStatus.Unknown"/> if none comes in time. <see cref="StoreReplies"/> takes care of later
    /// ones.
    /// </returns>
    Task<PurchaseResult> PurchaseInternal(Order order);

    /// <summary>Writes the text that this gateway's verifier needs to check the payment. The order must have a receipt.</summary>
    string VerificationPayloadFor(Order order) => "";

    /// <summary>
    /// Tells the store that the player gets the goods, so that the payment can't be refunded any more. The order must have a receipt. If
    /// the payment was consumed before, the result is <see cref="PaymentStatus.Consumed"/> too.
    /// </summary>
    Task<PaymentStatus> ConsumeInternal(Order order);

    /// <summary>
    /// Asks the store whether an order without a receipt was paid. At some stores this is only possible by consuming the payment. Some
    /// libraries can't ask at all: then a payment is lost if the game is closed before the store's reply comes.
    /// </summary>
    Task<PurchaseResult> AskAbout(Order order) => Task.FromResult(PurchaseResult.NoReply);
}

/// <summary>What a store says about the payment of an order.</summary>
public enum PaymentStatus
{
    /// <summary>The store didn't answer, or its answer says nothing.</summary>
    Unknown,

    /// <summary>The player hasn't paid, but still can.</summary>
    Unpaid,
    Paid,

    /// <summary>The payment can't be refunded any more, so the goods must be given.</summary>
    Consumed,

    /// <summary>The player hasn't paid and can't pay any more, or the payment was refunded.</summary>
    Invalid,
}

/// <param name="Receipt">Null if the order isn't paid, or if its token is all that the store needs.</param>
public sealed record PurchaseResult(PaymentStatus Status, PurchaseReceiptData? Receipt = null)
{
    public static PurchaseResult NoReply { get; } = new(PaymentStatus.Unknown);

    /// <summary>Why the order isn't paid. It means nothing for a paid order.</summary>
    public PaymentProcessError Error { get; init; } = PaymentProcessError.PurchaseFailed;
}

/// <summary>A store's proof of payment. SAVE: don't change the names.</summary>
public sealed record PurchaseReceiptData(string PurchaseToken, string TransactionId = "")
{
    /// <summary>The store's whole reply. Some libraries need it again to consume the payment.</summary>
    public string? Text { get; init; }
}
