using System.Globalization;

namespace Wemble.Shop;

/// <summary>The stand-in for the Hillapay SDK.</summary>
sealed class HillapayStandIn(TestStore store) : IHillapaySdk
{
    const string StoreName = "hillapay";

    const string Failure = """{"type":"network","message":"The store has failed."}""";

    public void Payment(IHillapayReceiver receiver, long amount, long orderId, string productId)
    {
        store.Do(StoreStep.Purchase, Buy, onDone: purchase =>
        {
            if (purchase == null) receiver.failedSDK(Failure);
            else receiver.paymentResult(StoredJson.Write(ResultOf(purchase)));
        });

        Task<StorePurchase?> Buy() => store.Buy(StoreName, productId, orderId.ToString(CultureInfo.InvariantCulture), amount);
    }

    /// <summary>In this SDK, verifying a payment also consumes it.</summary>
    /// <param name="ipgModel">The result of the payment, as JSON.</param>
    public void Verify(IHillapayReceiver receiver, string ipgModel)
    {
        store.Do(StoreStep.Consume, Consume, onDone: purchase =>
        {
            if (purchase == null) receiver.failedSDK(Failure);
            else receiver.verifyResult(StoredJson.Write(new { transaction_id = purchase.receipt, order_id = IdOf(purchase) }));
        });

        Task<StorePurchase?> Consume() => TestStore.Consume(StoreName, StoredJson.Read<HillapayResult>(ipgModel)!.transaction_id);
    }

    public bool IsSuccessfulPayment(string ipgModel) => StoredJson.Read<HillapayResult>(ipgModel) is { is_success: true };
    public bool IsSuccessfulVerify(string verifyModel) => StoredJson.Read<HillapayResult>(verifyModel) is { transaction_id: not "" };

    public bool IsSheetOpen => store.IsSheetOpen;
    public Task<PurchaseResult>? AskAbout(Order order) => store.AskAbout(StoreName, order);

    static long IdOf(StorePurchase purchase) => long.Parse(purchase.order, CultureInfo.InvariantCulture);

    static HillapayResult ResultOf(StorePurchase purchase) =>
        new(purchase.state == StoreState.Paid, purchase.receipt, IdOf(purchase), $"{purchase.amount}");
}
