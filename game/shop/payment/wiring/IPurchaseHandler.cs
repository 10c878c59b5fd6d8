namespace Wemble.Shop;

/// <summary>A gateway's part that pays and consumes. It remembers nothing: the order bears its token and its receipt.</summary>
public interface IPurchaseHandler : IGatewayPart
{
    /// <summary>There is no other way to ask than to consume: <see cref="OrderState.Paid"/> then means "consumed just now".</summary>
    bool AskingConsumes => false;

    string NewToken();
    Task<PurchaseResult> PurchaseInternal(Order order);

    /// <returns><see cref="OrderState.Paid"/>: consumed just now. <see cref="OrderState.Closed"/>: the player has cancelled after all.</returns>
    Task<OrderState> ConsumeInternal(Order order);

    /// <summary>What became of an order. A store with a sheet of its own closes an unpaid one for good.</summary>
    Task<OrderFate> Ask(Order order);
}

/// <param name="SuccessModel">Null: not paid, for that <paramref name="Error"/>.</param>
public sealed record PurchaseResult(PurchaseSuccessModel? SuccessModel, PaymentProcessError Error = PaymentProcessError.PurchaseFailed);

/// <param name="SerializedJsonForVerification">For the same gateway's verifier.</param>
public sealed record PurchaseSuccessModel(string SerializedJsonForVerification, PurchaseReceiptData PurchaseReceiptData);

/// <summary>SAVE: the names.</summary>
public sealed record PurchaseReceiptData(string PurchaseToken, string TransactionId = "");

public enum OrderState { Unknown, Unpaid, Paid, Consumed, Closed }

public sealed record OrderFate(OrderState State, PurchaseSuccessModel? Payment = null);
