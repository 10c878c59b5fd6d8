using System.Globalization;
using System.Security.Cryptography;
using System.Text.Json;
using Wemble.Online;

namespace Wemble.Shop;

/// <summary>The SDK's own verify is the consume. It calls back by the three names in lower case.</summary>
sealed class HillapayPurchaseHandler(HillapaySdk sdk) : IPurchaseHandler
{
    readonly Dictionary<long, TaskCompletionSource<PurchaseResult>> purchases = [];
    readonly Dictionary<long, Pending<bool>> consumes = [];

    /// <summary>Of the latest payment: a failure that names none is taken for its own.</summary>
    TaskCompletionSource? failure;

    public string NewToken() => (BitConverter.ToUInt64(RandomNumberGenerator.GetBytes(sizeof(long))) % long.MaxValue).ToString(CultureInfo.InvariantCulture);

    static long IdOf(Order order) => long.Parse(order.Token, CultureInfo.InvariantCulture);

    public async Task<PurchaseResult> PurchaseInternal(Order order)
    {
        Run.Current.Note("HillaPayInterface: purchase");
        long rial = (long)order.Model.PriceInToman * PurchaseUtil.RialInToman;
        var answer = purchases[IdOf(order)] = new();
        failure = new();
        sdk.Payment(this, rial, IdOf(order), order.Model.ProductId);
        await Run.Current.Get<TestStore>().Patiently(Task.WhenAny(answer.Task, failure.Task), answer.Task);
        failure = null;
        // It may have been another's failure, and he pays yet.
        var result = answer.Task.IsCompleted ? await answer.Task : new(false) { Late = answer.Task };
        if (!result.IsPaid) Run.Current.Note("HillaPayInterface: payment result: failure");
        return result;
    }

    public string ProofOf(Order order) => StoredJson.Write(new HillapayVerificationModel(IdOf(order), order.Receipt!.PurchaseToken, order.Model.ProductId));

    public async Task<OrderState> ConsumeInternal(Order order)
    {
        string ipgModel = order.Receipt!.Text ?? StoredJson.Write(new HillapayResult(true, order.Receipt.PurchaseToken, IdOf(order)));
        Run.Current.Note($"HillaPay consume   json:{Masks.Over(ipgModel)}");
        var answer = consumes[IdOf(order)] = new();
        try { return await answer.For(() => sdk.Verify(this, ipgModel), false) ? OrderState.Paid : OrderState.Unknown; }
        finally { consumes.Remove(IdOf(order)); }
    }

    public async Task<OrderFate> Ask(Order order) => sdk.CanBeAsked ? TestStore.FateOf(await sdk.Ask(order)) : new(OrderState.Unpaid);

    /// <summary>An answer goes to the order that it names, or to none. One that names none is a failure of the latest.</summary>
    public void paymentResult(string ipgModel)
    {
        Run.Current.Note("HillaPay : payment result :" + Masks.Over(ipgModel));
        if (Read(ipgModel) is not { } result) failure?.TrySetResult();
        else if (purchases.Remove(result.order_id, out var answer))
            answer.TrySetResult(sdk.IsSuccessfulPayment(ipgModel) ? new(true, new(result.transaction_id) { Text = ipgModel }) : new(false) { IsOver = true });
    }

    public void verifyResult(string verifyModel)
    {
        Run.Current.Note("HillaPay: verify result-> " + Masks.Over(verifyModel));
        if (Read(verifyModel) is { } result) consumes.GetValueOrDefault(result.order_id)?.Answer(sdk.IsSuccessfulVerify(verifyModel));
        else FailConsumes();
    }

    public void failedSDK(string errorModel)
    {
        Run.Current.Note($"errorModel:{errorModel}");
        if (failure?.TrySetResult() != true) FailConsumes();
    }

    void FailConsumes()
    {
        foreach (var pending in consumes.Values.ToArray()) pending.Answer(false);
    }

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
