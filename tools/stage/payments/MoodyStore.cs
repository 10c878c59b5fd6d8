using System.Globalization;
using Wemble.LocalServices;
using Wemble.Shop;

namespace Wemble.Stage;

/// <summary>
/// A store beside the game, which outlives each kill. Its windows stay open until the player has answered them, whatever the game believes by then, and
/// its words come late, twice, without a name or never. It keeps what any store has to: a receipt names one payment, and what is not consumed is given back.
/// </summary>
abstract class MoodyStore(World world, string name, Random chance, bool canAsk) : IStoreSdk
{
    const double LongestWait = 50;

    sealed record Hearing(Payment Payment, Run Run, double At);

    readonly List<Hearing> heard = [];

    public string Name => name;
    public List<StoreWindow> Windows { get; } = [];
    public bool IsCalm { get; set; }

    /// <summary>Else it knows products alone: one window of each at a time, and no second payment before the first is consumed.</summary>
    protected virtual bool KnowsOrders => false;

    T Of<T>(Func<PaymentRecords, T> work) => PaymentRecords.Of(world, work);
    List<Payment> Payments => Of(records => records.All()).FindAll(payment => payment.Store == name);
    bool Happens(double share) => !IsCalm && chance.NextDouble() < share;

    protected void Open(string sku, string order, Func<Payment?, bool> tell)
    {
        if (!KnowsOrders)
            foreach (var left in Windows.Where(window => window.Payment.Sku == sku).ToArray()) Close(left);
        bool isOwned = !KnowsOrders && Payments.Exists(payment => payment.Sku == sku && payment.State == PaymentState.Paid);
        bool opens = !isOwned && !Happens(.1);
        if (opens) Windows.Add(new(Of(records => records.Open(name, "", sku, order, rial: 0)), Run.Current, tell));
        if (!opens || Happens(.1)) Say(null, tell);  // it may say that it has failed, and the window is open all the same
    }

    public void Answer(StoreWindow window, bool pays)
    {
        Windows.Remove(window);
        var payment = Of(records => pays ? records.Pay(window.Payment) : records.Close(window.Payment));
        if (window.Opener == Run.Current) Say(payment, window.Tell);
    }

    void Close(StoreWindow window)
    {
        Windows.Remove(window);
        Of(records => records.Close(window.Payment));
    }

    protected void Consume(Func<Payment, bool> isMeant, Func<Payment?, bool> tell)
    {
        var paid = Happens(.15) ? null : Payments.Find(payment => payment.State == PaymentState.Paid && isMeant(payment));
        Say(paid == null ? null : Of(records => records.Consume(paid)), tell);
    }

    /// <param name="payment">Null: it has failed, and names nothing.</param>
    /// <param name="tell">Answers whether anybody took it.</param>
    void Say(Payment? payment, Func<Payment?, bool> tell)
    {
        if (Happens(.1)) return;
        var run = Run.Current;
        run.Watch(Later(Happens(.3) ? LongestWait : 1), "the word of a store");
        if (Happens(.2)) run.Watch(Later(LongestWait), "the same word again");

        async Task Later(double most)
        {
            await Task.Delay(TimeSpan.FromSeconds(chance.NextDouble() * most), run.Clock);
            if (tell(payment) && payment?.State is PaymentState.Paid or PaymentState.Consumed) heard.Add(new(payment, run, run.Clock.Real));
        }
    }

    public Task<PurchaseResult>? AskAbout(Order order)
    {
        if (!canAsk) return null;
        if (Happens(.1)) return Task.FromResult(PurchaseResult.NoReply);
        var answer = new TaskCompletionSource<PurchaseResult>();
        var all = Payments.FindAll(payment => KnowsOrders ? payment.Reference == order.Token : payment.Sku == order.Model.ProductId);
        var found = all.Find(payment => payment.State == PaymentState.Paid) ?? all.LastOrDefault();
        Say(found, _ => answer.TrySetResult(found?.State switch
        {
            PaymentState.Paid => new(PaymentStatus.Paid, new(found.Receipt)),
            PaymentState.Consumed => new(PaymentStatus.Consumed, new(found.Receipt)),
            PaymentState.Unpaid => new(PaymentStatus.Unpaid),
            _ => new(PaymentStatus.Closed),
        }));
        return answer.Task;
    }

    /// <summary>A game was told of it, and had the time to write that down. Of a store that can't be asked it hears nothing more.</summary>
    public bool HasTold(Payment payment) => canAsk || heard.Exists(one => one.Payment.Receipt == payment.Receipt && one.Run.Clock.Real > one.At + 1);
}

/// <param name="Tell">The word that its opener waits for.</param>
sealed record StoreWindow(Payment Payment, Run Opener, Func<Payment?, bool> Tell);

sealed class MoodyMyket(World world, Random chance, bool canAsk) : MoodyStore(world, PaymentRecords.Myket, chance, canAsk), IMyketBilling
{
    const string Failure = "The store has failed (response: 6)";

    public event Action? BillingSupported;
    public event Action<StoreProduct[]>? QuerySucceeded;
    public event Action<StoreReceipt>? PurchaseSucceeded, ConsumeSucceeded;
    public event Action<string>? PurchaseFailed, ConsumeFailed;
    event Action<string>? IMyketBilling.BillingNotSupported { add { } remove { } }
    event Action<string>? IMyketBilling.QueryFailed { add { } remove { } }

    public void Init(string publicKey) => BillingSupported?.Invoke();
    public void QuerySkuDetails(IReadOnlyList<string> skus) => QuerySucceeded?.Invoke([]);

    public void PurchaseProduct(string sku) => Open(sku, "", payment =>
    {
        if (payment is { State: PaymentState.Paid }) PurchaseSucceeded?.Invoke(new(sku, payment.Receipt));
        else PurchaseFailed?.Invoke(payment == null ? Failure : $"User canceled. (response: {MyketPaymentPurchaseHandler.CancelCode})");
        return true;
    });

    public void ConsumeProduct(string sku) => Consume(payment => payment.Sku == sku, payment =>
    {
        if (payment != null) ConsumeSucceeded?.Invoke(new(sku, payment.Receipt));
        else ConsumeFailed?.Invoke(Failure);
        return true;
    });
}

sealed class MoodyHillapay(World world, Random chance, bool canAsk) : MoodyStore(world, PaymentRecords.Hillapay, chance, canAsk), IHillapaySdk
{
    readonly Random chance = chance;

    protected override bool KnowsOrders => true;

    public void Payment(IHillapayReceiver receiver, long amount, long orderId, string productId) => Open(productId, orderId.ToString(CultureInfo.InvariantCulture), payment =>
    {
        if (payment == null) receiver.failedSDK("""{"type":"network"}""");
        else if (payment.State == PaymentState.Paid) receiver.paymentResult($$"""{"is_success":true,"transaction_id":"{{payment.Receipt}}","order_id":{{orderId}}}""");
        else
            switch (chance.Next(3))
            {
                case 0: receiver.paymentResult($$"""{"is_success":false,"order_id":{{orderId}}}"""); break;
                case 1: receiver.paymentResult("""{"is_success":false}"""); break;
                default: receiver.failedSDK("""{"type":"cancel"}"""); break;
            }
        return true;
    });

    public void Verify(IHillapayReceiver receiver, string ipgModel) => Consume(payment => ipgModel.Contains(payment.Receipt, StringComparison.Ordinal), payment =>
    {
        if (payment == null) receiver.failedSDK("""{"type":"network"}""");
        else receiver.verifyResult($$"""{"transaction_id":"{{payment.Receipt}}","order_id":{{payment.Reference}}}""");
        return true;
    });

    public bool IsSuccessfulPayment(string ipgModel) => ipgModel.Contains("\"is_success\":true", StringComparison.Ordinal);
    public bool IsSuccessfulVerify(string verifyModel) => verifyModel.Contains("transaction_id", StringComparison.Ordinal);
}

sealed class MoodyBazaar(World world, Random chance, bool canAsk) : MoodyStore(world, PaymentRecords.Bazaar, chance, canAsk), IBazaarClient
{
    public Task<bool> Connect(string publicKey) => Task.FromResult(true);
    public Task<StoreProduct[]?> GetSkuDetails(string productIds) => Task.FromResult<StoreProduct[]?>([]);

    public Task<StoreReceipt?> Purchase(string productId)
    {
        var answer = new TaskCompletionSource<StoreReceipt?>();
        Open(productId, "", payment => answer.TrySetResult(payment == null ? null : new(productId, payment.State == PaymentState.Paid ? payment.Receipt : "")));
        return answer.Task;
    }

    public Task<bool> Consume(string purchaseToken)
    {
        var answer = new TaskCompletionSource<bool>();
        Consume(payment => payment.Receipt == purchaseToken, payment => answer.TrySetResult(payment != null));
        return answer.Task;
    }
}
