using System.Globalization;
using System.Security.Cryptography;
using System.Text.Json;
using Wemble.Online;

namespace Wemble.Shop;

/// <summary>The SDK's answer to a payment, as it travels in its text. That to its verify has only the two ids.</summary>
sealed record HillapayResult(bool is_success, string transaction_id = "", long order_id = 0, string return_amount = "");

/// <summary>The SDK's own verify is the consume.</summary>
sealed class HillapayPurchaseHandler(IHillapaySdk sdk) : IPurchaseHandler, IHillapayReceiver
{
    readonly StoreWords purchases = new(sdk), consumes = new(sdk);

    public string NewToken() => (BitConverter.ToUInt64(RandomNumberGenerator.GetBytes(sizeof(long))) % long.MaxValue).ToString(CultureInfo.InvariantCulture);

    static long IdOf(Order order) => long.Parse(order.Token, CultureInfo.InvariantCulture);

    public async Task<PurchaseResult> PurchaseInternal(Order order)
    {
        Run.Current.Note("HillaPayInterface: purchase");
        long rial = (long)order.Model.PriceInToman * PurchaseUtil.RialInToman;
        var result = await purchases.Await(order, () => sdk.Payment(this, rial, IdOf(order), order.Model.ProductId));
        if (result.State != OrderState.Paid) Run.Current.Note("HillaPayInterface: payment result: failure");
        return result;
    }

    public string ProofOf(Order order) => StoredJson.Write(new HillapayVerificationModel(IdOf(order), order.Receipt!.PurchaseToken, order.Model.ProductId));

    public async Task<OrderState> ConsumeInternal(Order order)
    {
        string ipgModel = order.Receipt!.Text ?? StoredJson.Write(new HillapayResult(true, order.Receipt.PurchaseToken, IdOf(order)));
        Run.Current.Note($"HillaPay consume   json:{Masks.Over(ipgModel)}");
        return (await consumes.Await(order, () => sdk.Verify(this, ipgModel))).State;
    }

    public Task<PurchaseResult> Ask(Order order) => purchases.Ask(order) ?? Task.FromResult(PurchaseResult.Silence);

    public void paymentResult(string ipgModel)
    {
        Run.Current.Note("HillaPay : payment result :" + Masks.Over(ipgModel));
        if (Read(ipgModel) is not { } result) purchases.TellAll(new(OrderState.Unpaid));
        else purchases.Tell(OrderOf(result), sdk.IsSuccessfulPayment(ipgModel) ? new(OrderState.Paid, new(result.transaction_id) { Text = ipgModel }) : new(OrderState.Unpaid));
    }

    public void verifyResult(string verifyModel)
    {
        Run.Current.Note("HillaPay: verify result-> " + Masks.Over(verifyModel));
        if (Read(verifyModel) is { } result && sdk.IsSuccessfulVerify(verifyModel)) consumes.Tell(OrderOf(result), new(OrderState.Consumed, new(result.transaction_id)));
        else consumes.TellAll(new(OrderState.Unknown));
    }

    public void failedSDK(string errorModel)
    {
        Run.Current.Note($"errorModel:{errorModel}");
        bool isCancel = errorModel.Contains("cancel", StringComparison.OrdinalIgnoreCase);
        if (!purchases.TellAll(new(isCancel ? OrderState.Unpaid : OrderState.Unknown))) consumes.TellAll(new(OrderState.Unknown));
    }

    static Order? OrderOf(HillapayResult result) => Run.Current.Get<OrderJournal>().Named(PaymentMethods.Hilla, result.order_id.ToString(CultureInfo.InvariantCulture));

    static HillapayResult? Read(string text)
    {
        try { return StoredJson.Read<HillapayResult>(text) is { order_id: > 0 } result ? result : null; }
        catch (JsonException e)
        {
            Run.Current.Note($"HillaPay: payment result: not correct. {e.Message}");
            return null;
        }
    }
}
