using System.Globalization;

namespace Wemble.Shop;

/// <summary>The stand-in for the Hillapay SDK.</summary>
sealed class HillapaySdk(TestStore store) : IHillapaySdk
{
    const string Name = "hillapay";

    const string Failure = """{"type":"network","message":"The store has failed."}""";

    public void Payment(IHillapayReceiver receiver, long amount, long orderId, string productId) =>
        store.Do(StoreStep.Purchase, () => store.Buy(Name, productId, orderId.ToString(CultureInfo.InvariantCulture), amount), purchase =>
        {
            if (purchase == null) receiver.failedSDK(Failure);
            else receiver.paymentResult(StoredJson.Write(ResultOf(purchase)));
        });

    public void Verify(IHillapayReceiver receiver, string ipgModel) =>
        store.Do(StoreStep.Consume, () => TestStore.Consume(Name, StoredJson.Read<HillapayResult>(ipgModel)!.transaction_id), purchase =>
        {
            if (purchase == null) receiver.failedSDK(Failure);
            else receiver.verifyResult(StoredJson.Write(new { transaction_id = purchase.receipt, order_id = IdOf(purchase) }));
        });

    public bool IsSuccessfulPayment(string ipgModel) => StoredJson.Read<HillapayResult>(ipgModel) is { is_success: true };
    public bool IsSuccessfulVerify(string verifyModel) => StoredJson.Read<HillapayResult>(verifyModel) is { transaction_id: not "" };

    public bool IsSheetOpen => store.IsSheetOpen;
    public Task<PurchaseResult>? AskAbout(Order order) => store.AskAbout(Name, order);

    static long IdOf(StorePurchase purchase) => long.Parse(purchase.order, CultureInfo.InvariantCulture);

    static HillapayResult ResultOf(StorePurchase purchase) =>
        new(purchase.state == StoreState.Paid, purchase.receipt, IdOf(purchase), $"{purchase.amount}");
}
