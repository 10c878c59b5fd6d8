namespace Wemble.Shop;

/// <summary>A gateway's part that pays and consumes. It remembers nothing: the order bears its token and its receipt.</summary>
public interface IPurchaseHandler : IGatewayPart
{
    /// <summary>Each order is paid under a token of its own, which can always tell what became of it: no order stands in another's way.</summary>
    bool KnowsOrders => false;

    /// <summary>There is no other way to ask than to consume: <see cref="OrderState.Paid"/> then means "consumed just now".</summary>
    bool AskingConsumes => false;

    string NewToken();

    Task<PurchaseResult> PurchaseInternal(Order order);

    /// <summary>What the same gateway's verifier must know of an order that has a receipt.</summary>
    string ProofOf(Order order) => "";

    /// <returns><see cref="OrderState.Paid"/>: consumed just now. <see cref="OrderState.Unpaid"/>: the player has cancelled after all.</returns>
    Task<OrderState> ConsumeInternal(Order order);

    /// <summary>
    /// What became of an order without a receipt. A store with a sheet of its own closes an unpaid one for good. Not every store's library
    /// has such a question: without it, nobody hears of a payment whose answer found the game killed.
    /// </summary>
    Task<OrderFate> Ask(Order order) => Task.FromResult(new OrderFate(OrderState.Unpaid));
}

/// <param name="Receipt">Null where a token says all.</param>
public sealed record PurchaseResult(bool IsPaid, PurchaseReceiptData? Receipt = null)
{
    /// <summary>Why it isn't paid.</summary>
    public PaymentProcessError Error { get; init; } = PaymentProcessError.PurchaseFailed;

    /// <summary>The store itself says that the player has paid nothing, and can't any more.</summary>
    public bool IsOver { get; init; }

    /// <summary>The store was silent for too long, but may answer yet.</summary>
    public Task<PurchaseResult>? Late { get; init; }
}

/// <summary>SAVE: the names.</summary>
public sealed record PurchaseReceiptData(string PurchaseToken, string TransactionId = "")
{
    /// <summary>The store's whole answer, where its library wants to see it again at the consume.</summary>
    public string? Text { get; init; }
}

/// <summary>Unknown: there was no answer. Unpaid may still be paid, Closed never.</summary>
public enum OrderState { Unknown, Unpaid, Paid, Consumed, Closed }

public sealed record OrderFate(OrderState State, PurchaseReceiptData? Receipt = null);
