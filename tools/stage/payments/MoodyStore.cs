using System.Globalization;
using Wemble.LocalServices;
using Wemble.Shop;

namespace Wemble.Stage;

/// <summary>
/// Simulates an unreliable store, which goes on when the game is killed. Its payment windows stay open until the player has answered them,
/// even if the game has given up waiting. Its replies may come late, twice, without the name of a payment, or never. But as in a
/// real store, each payment has its own receipt.
/// </summary>
/// <param name="canAskAboutOrders">Whether the game can ask the store about an order. Some stores can only sell and consume.</param>
abstract class MoodyStore(World world, string name, Random chance, bool canAskAboutOrders) : IStoreSdk
{
    const double MaxSecondsLate = 50;

    /// <summary>A reply with which the game has learned that the player has paid.</summary>
    sealed record PaymentConfirmation(Payment Payment, Run Receiver, double Time);

    readonly List<PaymentConfirmation> paymentConfirmations = [];

    public string Name => name;
    public List<StoreWindow> Windows { get; } = [];

    /// <summary>True: from now on the store is reliable.</summary>
    public bool IsCalm { get; set; }

    /// <summary>
    /// Whether each payment refers to its order. If not, the store has only one window for each product, and sells the product
    /// again only after the game has consumed the first payment.
    /// </summary>
    protected virtual bool PaymentsReferToOrders => false;

    T InRecords<T>(Func<PaymentRecords, T> work) => PaymentRecords.InTransaction(world, work);
    List<Payment> Payments => InRecords(records => records.All()).FindAll(payment => payment.Store == name);

    /// <summary>Decides at random whether something goes wrong this time.</summary>
    /// <param name="share">How often, from 0 to 1.</param>
    bool DrawTrouble(double share) => !IsCalm && chance.NextDouble() < share;

    /// <summary>Simulates how an unreliable store opens a payment window. Sometimes the store fails.</summary>
    protected void OpenWindow(string sku, string order, Func<Payment?, bool> onReply)
    {
        bool isOwned = false;
        if (!PaymentsReferToOrders)
        {
            // This store can't tell two orders of a product apart, so each product can have only one window and one unconsumed payment.
            foreach (var olderWindow in Windows.Where(window => window.Payment.Sku == sku).ToArray()) CloseWindow(olderWindow);
            isOwned = Payments.Exists(payment => payment.Sku == sku && payment.State == PaymentState.Paid);
        }
        bool opens = !isOwned && !DrawTrouble(.1);
        if (opens)
        {
            var payment = InRecords(records => records.Open(name, buyer: "", sku, order, rial: 0));
            Windows.Add(new(payment, Run.Current, onReply));
        }
        if (!opens || DrawTrouble(.1)) ReplyLater(null, onReply);  // sometimes the store reports a failure although the window is open
    }

    /// <summary>The player pays or closes the window. If the game was killed since the window opened, it gets no reply.</summary>
    public void Answer(StoreWindow window, bool pays)
    {
        Windows.Remove(window);
        var payment = InRecords(records => pays ? records.Pay(window.Payment) : records.Close(window.Payment));
        if (window.Opener == Run.Current) ReplyLater(payment, window.OnReply);
    }

    void CloseWindow(StoreWindow window)
    {
        Windows.Remove(window);
        InRecords(records => records.Close(window.Payment));
    }

    /// <summary>Consumes a paid payment, which can't be refunded after that. Sometimes the store fails.</summary>
    protected void Consume(Func<Payment, bool> isMeant, Func<Payment?, bool> onReply)
    {
        var paid = DrawTrouble(.15) ? null : Payments.Find(payment => payment.State == PaymentState.Paid && isMeant(payment));
        ReplyLater(paid == null ? null : InRecords(records => records.Consume(paid)), onReply);
    }

    /// <summary>Sends a reply to the game: soon, late, twice or never.</summary>
    /// <param name="payment">Null: the reply is a failure, and doesn't say of which payment.</param>
    /// <param name="onReply">Receives the reply. Returns false if nobody waits for it any more.</param>
    void ReplyLater(Payment? payment, Func<Payment?, bool> onReply)
    {
        if (DrawTrouble(.1)) return;  // the reply is lost
        var run = Run.Current;
        run.Watch(Deliver(DrawTrouble(.3) ? MaxSecondsLate : 1), "the word of a store");  // the log calls the reply a "word"
        if (DrawTrouble(.2)) run.Watch(Deliver(MaxSecondsLate), "the same word again");

        async Task Deliver(double maxSeconds)
        {
            await Task.Delay(TimeSpan.FromSeconds(chance.NextDouble() * maxSeconds), run.Clock);
            bool isReceived = onReply(payment);

            // The test later checks that the player has got the goods for each payment that the game knows of.
            if (isReceived && payment is { State: PaymentState.Paid or PaymentState.Consumed }) NoteThatGameKnowsOf(payment, run);
        }
    }

    /// <summary>
    /// Notes that the game has learned of this payment. Also notes the run and the time, because a game that is killed within a second can
    /// forget the payment again.
    /// </summary>
    void NoteThatGameKnowsOf(Payment payment, Run run) => paymentConfirmations.Add(new(payment, run, run.Clock.Real));

    public Task<PurchaseResult>? AskAbout(Order order)
    {
        if (!canAskAboutOrders) return null;
        if (DrawTrouble(.1)) return Task.FromResult(PurchaseResult.NoReply);
        var answer = new TaskCompletionSource<PurchaseResult>();
        var candidates = Payments.FindAll(payment =>
            PaymentsReferToOrders ? payment.Reference == order.Token : payment.Sku == order.Model.ProductId);

        // The player may have opened several payments for one product. The store reports the one that is paid, or else the last one.
        var found = candidates.Find(payment => payment.State == PaymentState.Paid) ?? candidates.LastOrDefault();
        PurchaseResult result = found?.State switch
        {
            PaymentState.Paid => new(PaymentStatus.Paid, new(found.Receipt)),
            PaymentState.Consumed => new(PaymentStatus.Consumed, new(found.Receipt)),
            PaymentState.Unpaid => new(PaymentStatus.Unpaid),
            _ => new(PaymentStatus.Invalid),
        };
        ReplyLater(found, _ => answer.TrySetResult(result));  // also notes that the game has heard of this payment
        return answer.Task;
    }

    /// <summary>
    /// Whether the game certainly knows that the player has paid: it can ask the store, or it has received a reply and then had a second to
    /// save it.
    /// </summary>
    public bool GameKnowsPlayerPaid(Payment payment) => canAskAboutOrders || paymentConfirmations.Exists(confirmation =>
        confirmation.Payment.Receipt == payment.Receipt && confirmation.Receiver.Clock.Real > confirmation.Time + 1);
}

/// <summary>A payment window that is open.</summary>
/// <param name="Opener">The run that has opened it. After a kill, the game is another run.</param>
/// <param name="OnReply">Receives the store's reply when the player has answered.</param>
sealed record StoreWindow(Payment Payment, Run Opener, Func<Payment?, bool> OnReply);

sealed class MoodyMyket(World world, Random chance, bool canAskAboutOrders)
    : MoodyStore(world, PaymentRecords.Myket, chance, canAskAboutOrders), IMyketBilling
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

    public void PurchaseProduct(string sku) => OpenWindow(sku, "", payment =>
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

sealed class MoodyHillapay(World world, Random chance, bool canAskAboutOrders)
    : MoodyStore(world, PaymentRecords.Hillapay, chance, canAskAboutOrders), IHillapaySdk
{
    readonly Random chance = chance;

    protected override bool PaymentsReferToOrders => true;

    public void Payment(IHillapayReceiver receiver, long amount, long orderId, string productId) =>
        OpenWindow(productId, orderId.ToString(CultureInfo.InvariantCulture), payment =>
        {
            SendResult(receiver, orderId, payment);
            return true;  // the game has received the reply
        });

    /// <summary>Tells the game the result. There are three ways in which the store reports that the player has cancelled.</summary>
    void SendResult(IHillapayReceiver receiver, long orderId, Payment? payment)
    {
        if (payment == null) receiver.failedSDK("""{"type":"network"}""");
        else if (payment.State == PaymentState.Paid)
            receiver.paymentResult($$"""{"is_success":true,"transaction_id":"{{payment.Receipt}}","order_id":{{orderId}}}""");
        else
        {
            switch (chance.Next(3))
            {
                case 0: receiver.paymentResult($$"""{"is_success":false,"order_id":{{orderId}}}"""); break;
                case 1: receiver.paymentResult("""{"is_success":false}"""); break;
                default: receiver.failedSDK("""{"type":"cancel"}"""); break;
            }
        }
    }

    /// <summary>Consumes a payment. This store calls that "verify".</summary>
    /// <param name="ipgModel">The result of the payment, as the store has sent it.</param>
    public void Verify(IHillapayReceiver receiver, string ipgModel)
    {
        Consume(isMeant: payment => ipgModel.Contains(payment.Receipt, StringComparison.Ordinal), onReply: payment =>
        {
            // The payment is null if this simulated store fails at random, or if no unconsumed payment has this receipt.
            if (payment == null) receiver.failedSDK("""{"type":"network"}""");
            else receiver.verifyResult($$"""{"transaction_id":"{{payment.Receipt}}","order_id":{{payment.Reference}}}""");
            return true;  // the game has received the reply
        });
    }

    public bool IsSuccessfulPayment(string ipgModel) => ipgModel.Contains("\"is_success\":true", StringComparison.Ordinal);
    public bool IsSuccessfulVerify(string verifyModel) => verifyModel.Contains("transaction_id", StringComparison.Ordinal);
}

sealed class MoodyBazaar(World world, Random chance, bool canAskAboutOrders)
    : MoodyStore(world, PaymentRecords.Bazaar, chance, canAskAboutOrders), IBazaarClient
{
    public Task<bool> Connect(string publicKey) => Task.FromResult(true);
    public Task<StoreProduct[]?> GetSkuDetails(string productIds) => Task.FromResult<StoreProduct[]?>([]);

    public Task<StoreReceipt?> Purchase(string productId)
    {
        var answer = new TaskCompletionSource<StoreReceipt?>();
        OpenWindow(productId, order: "", payment => answer.TrySetResult(ReceiptOf(payment)));
        return answer.Task;

        StoreReceipt? ReceiptOf(Payment? payment)
        {
            if (payment == null) return null;  // the purchase has failed
            bool isCancelled = payment.State != PaymentState.Paid;
            if (isCancelled) return new(productId, Token: "");  // the empty token tells the game that the player has cancelled
            return new(productId, payment.Receipt);
        }
    }

    public Task<bool> Consume(string purchaseToken)
    {
        var answer = new TaskCompletionSource<bool>();
        Consume(payment => payment.Receipt == purchaseToken, payment => answer.TrySetResult(payment != null));
        return answer.Task;
    }
}
