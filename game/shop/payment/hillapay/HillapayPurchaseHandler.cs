using System.Globalization;
using System.Security.Cryptography;
using System.Text.Json;
using Wemble.Online;

namespace Wemble.Shop;

/// <summary>The SDK's own verify is the consume. It calls back by the three names in lower case.</summary>
sealed class HillapayPurchaseHandler(HillapaySdk sdk) : IPurchaseHandler
{
    readonly Dictionary<long, Pending<HillapayResult?>> purchases = [], consumes = [];

    public string NewToken() => (BitConverter.ToUInt64(RandomNumberGenerator.GetBytes(sizeof(long))) % long.MaxValue).ToString(CultureInfo.InvariantCulture);

    static long IdOf(Order order) => long.Parse(order.Token, CultureInfo.InvariantCulture);

    public async Task<PurchaseResult> PurchaseInternal(Order order)
    {
        Run.Current.Note("HillaPayInterface: purchase");
        long rial = (long)order.Model.PriceInToman * PurchaseUtil.RialInToman;
        var result = await Await(purchases, order, () => sdk.Payment(this, rial, IdOf(order), order.Model.ProductId));
        if (result is { is_success: true }) return new(PaymentOf(result, order));
        Run.Current.Note("HillaPayInterface: payment result: failure");
        return new(null);
    }

    static PurchaseSuccessModel PaymentOf(HillapayResult result, Order order) =>
        new(StoredJson.Write(new HillapayVerificationModel(result.order_id, result.transaction_id, order.Model.ProductId)), new(result.transaction_id));

    public async Task<OrderState> ConsumeInternal(Order order)
    {
        string ipgModel = StoredJson.Write(new HillapayResult(true, order.Receipt!.PurchaseToken, IdOf(order)));
        Run.Current.Note($"HillaPay consume   json:{Masks.Over(ipgModel)}");
        return await Await(consumes, order, () => sdk.Verify(this, ipgModel)) is { is_success: true } ? OrderState.Paid : OrderState.Unknown;
    }

    public async Task<OrderFate> Ask(Order order) => TestStore.FateOf(await sdk.Ask(order), paid => PaymentOf(HillapaySdk.ResultOf(paid), order));

    static async Task<HillapayResult?> Await(Dictionary<long, Pending<HillapayResult?>> waiting, Order order, Action ask)
    {
        try { return await (waiting[IdOf(order)] = new()).For(ask, null); }
        finally { waiting.Remove(IdOf(order)); }
    }

    public void paymentResult(string ipgModel) => Take("HillaPay : payment result :", ipgModel, purchases);
    public void verifyResult(string verifyModel) => Take("HillaPay: verify result-> ", verifyModel, consumes);

    public void failedSDK(string errorModel)
    {
        Run.Current.Note($"errorModel:{errorModel}");
        Fail(purchases.Count > 0 ? purchases : consumes);
    }

    /// <summary>An answer goes to the order that it names, or to none.</summary>
    static void Take(string logged, string text, Dictionary<long, Pending<HillapayResult?>> waiting)
    {
        Run.Current.Note(logged + Masks.Over(text));
        if (Read(text) is { } result) waiting.GetValueOrDefault(result.order_id)?.Answer(result);
        else Fail(waiting);
    }

    static void Fail(Dictionary<long, Pending<HillapayResult?>> waiting)
    {
        foreach (var pending in waiting.Values.ToArray()) pending.Answer(null);
    }

    static HillapayResult? Read(string text)
    {
        try { return StoredJson.Read<HillapayResult>(text); }
        catch (JsonException e)
        {
            Run.Current.Note($"HillaPay: payment result: not correct. {e.Message}");
            return null;
        }
    }
}
