using System.Globalization;
using System.Security.Cryptography;
using System.Text.Json;
using Wemble.Online;

namespace Wemble.Shop;

/// <summary>
/// The reply of the Hillapay SDK to a payment, which the SDK sends as JSON text. Its reply to a verification has only the transaction and
/// the order.
/// </summary>
sealed record HillapayResult(bool is_success, string transaction_id = "", long order_id = 0, string return_amount = "");

/// <summary>Pays through the Hillapay SDK. What the SDK calls "verify" consumes the payment.</summary>
sealed class HillapayPurchaseHandler(IHillapaySdk sdk) : IPurchaseHandler, IHillapayReceiver
{
    readonly StoreReplies purchaseReplies = new(sdk), consumeReplies = new(sdk);

    /// <summary>Draws a random number, because the SDK identifies orders by a number.</summary>
    public string NewToken()
    {
        ulong random = BitConverter.ToUInt64(RandomNumberGenerator.GetBytes(sizeof(ulong)));
        ulong orderId = random % long.MaxValue;  // the SDK takes a long
        return orderId.ToString(CultureInfo.InvariantCulture);
    }

    static long IdOf(Order order) => long.Parse(order.Token, CultureInfo.InvariantCulture);

    public async Task<PurchaseResult> PurchaseInternal(Order order)
    {
        Run.Current.Note("HillaPayInterface: purchase");
        long priceInRial = (long)order.Model.PriceInToman * PurchaseUtil.RialInToman;
        var result = await purchaseReplies.WaitFor(order, () => sdk.Payment(this, priceInRial, IdOf(order), order.Model.ProductId));
        if (result.Status != PaymentStatus.Paid) Run.Current.Note("HillaPayInterface: payment result: failure");
        return result;
    }

    public string VerificationPayloadFor(Order order) =>
        StoredJson.Write(new HillapayVerificationModel(IdOf(order), order.Receipt!.PurchaseToken, order.Model.ProductId));

    public async Task<PaymentStatus> ConsumeInternal(Order order)
    {
        // The SDK needs its reply to the payment. If that was lost, write it anew from the receipt that AskAbout has found.
        string ipgModel = order.Receipt!.Text ?? StoredJson.Write(new HillapayResult(true, order.Receipt.PurchaseToken, IdOf(order)));
        Run.Current.Note($"HillaPay consume   json:{Masks.ForLog(ipgModel)}");
        var result = await consumeReplies.WaitFor(order, () => sdk.Verify(this, ipgModel));
        return result.Status;
    }

    public Task<PurchaseResult> AskAbout(Order order) => purchaseReplies.AskAbout(order) ?? Task.FromResult(PurchaseResult.NoReply);

    public void paymentResult(string ipgModel)
    {
        Run.Current.Note("HillaPay : payment result :" + Masks.ForLog(ipgModel));
        var result = Read(ipgModel);
        if (result == null)
        {
            // The reply doesn't say which order it is for. If the player may have paid, the order stays in doubt, so that they can't pay
            // for the same product again at once.
            bool mayBePaid = sdk.IsSuccessfulPayment(ipgModel);
            purchaseReplies.OnFailure(new(mayBePaid ? PaymentStatus.Unknown : PaymentStatus.Unpaid));
            return;
        }
        var order = OrderOf(result);
        if (sdk.IsSuccessfulPayment(ipgModel))
            purchaseReplies.OnReply(order, new(PaymentStatus.Paid, new(result.transaction_id) { Text = ipgModel }));
        else
            purchaseReplies.OnReply(order, new(PaymentStatus.Unpaid));
    }

    public void verifyResult(string verifyModel)
    {
        Run.Current.Note("HillaPay: verify result-> " + Masks.ForLog(verifyModel));
        var result = Read(verifyModel);

        // What the SDK calls "verify" consumes the payment.
        if (result != null && sdk.IsSuccessfulVerify(verifyModel))
            consumeReplies.OnReply(OrderOf(result), new(PaymentStatus.Consumed, new(result.transaction_id)));
        else
            consumeReplies.OnFailure(new(PaymentStatus.Unknown));
    }

    /// <summary>
    /// The SDK doesn't say whether a payment or a verification has failed. If a payment is waiting for its reply, this failure counts as
    /// the reply.
    /// </summary>
    public void failedSDK(string errorModel)
    {
        Run.Current.Note($"errorModel:{errorModel}");
        bool isCancelled = errorModel.Contains("cancel", StringComparison.OrdinalIgnoreCase);
        bool wasPaymentWaiting = purchaseReplies.OnFailure(new(isCancelled ? PaymentStatus.Unpaid : PaymentStatus.Unknown));
        if (!wasPaymentWaiting) consumeReplies.OnFailure(new(PaymentStatus.Unknown));
    }

    static Order? OrderOf(HillapayResult result) =>
        Run.Current.Get<OrderJournal>().FindByToken(PaymentMethods.Hilla, result.order_id.ToString(CultureInfo.InvariantCulture));

    /// <returns>Null if the text can't be read, or names no order.</returns>
    static HillapayResult? Read(string text)
    {
        try
        {
            var result = StoredJson.Read<HillapayResult>(text);
            return result is { order_id: > 0 } ? result : null;
        }
        catch (JsonException e)
        {
            Run.Current.Note($"HillaPay: payment result: not correct. {e.Message}");
            return null;
        }
    }
}
