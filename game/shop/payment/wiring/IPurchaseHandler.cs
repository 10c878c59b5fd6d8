namespace Wemble.Shop;

/// <summary>A gateway's part that pays and consumes. It remembers nothing: the order bears its token and its receipt.</summary>
public interface IPurchaseHandler : IGatewayPart
{
    string NewToken();

    /// <returns>The store's first word, or Unknown where it is silent for too long. What it says later goes to <see cref="StoreWords"/>.</returns>
    Task<PurchaseResult> PurchaseInternal(Order order);

    /// <summary>What the same gateway's verifier must know of an order that has a receipt.</summary>
    string ProofOf(Order order) => "";

    /// <summary>Of an order that has a receipt. What was consumed before is told as consumed, not as a failure.</summary>
    Task<OrderState> ConsumeInternal(Order order);

    /// <summary>
    /// What became of an order without a receipt; some can only ask by consuming. Not every store's library has such a question: without it,
    /// nobody hears of a payment whose answer found the game killed.
    /// </summary>
    Task<PurchaseResult> Ask(Order order) => Task.FromResult(PurchaseResult.Silence);
}

/// <summary>What a store says of an order. Unknown: nothing. Unpaid may still be paid, Closed never. Consumed: the money is ours for good.</summary>
public enum OrderState { Unknown, Unpaid, Paid, Consumed, Closed }

/// <param name="Receipt">Null where a token says all.</param>
public sealed record PurchaseResult(OrderState State, PurchaseReceiptData? Receipt = null)
{
    public static PurchaseResult Silence { get; } = new(OrderState.Unknown);

    /// <summary>Why it isn't paid.</summary>
    public PaymentProcessError Error { get; init; } = PaymentProcessError.PurchaseFailed;
}

/// <summary>SAVE: the names.</summary>
public sealed record PurchaseReceiptData(string PurchaseToken, string TransactionId = "")
{
    /// <summary>The store's whole answer, where its library wants to see it again at the consume.</summary>
    public string? Text { get; init; }
}
