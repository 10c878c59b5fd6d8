namespace Wemble.Shop;

/// <summary>The plug-in's events name no order: each goes to whoever waits for its product, or to nobody.</summary>
sealed class MyketPaymentPurchaseHandler(MyketBilling billing) : IPurchaseHandler
{
    readonly List<(string Sku, TaskCompletionSource<PurchaseResult> Answer)> purchases = [];
    readonly List<(Order Order, Pending<StorePurchase?> Answer)> consumes = [];
    TaskCompletionSource<PurchaseResult>? latest;

    /// <summary>An event may come twice.</summary>
    readonly HashSet<string> told = [], toldConsumed = [];

    /// <summary>By its product, what was consumed when nobody waited any more: its order may know no receipt.</summary>
    readonly Dictionary<string, StorePurchase> unheard = [];

    public void RegisterListeners()
    {
        billing.PurchaseSucceeded += Purchased;
        billing.PurchaseFailed += NotPurchased;
        billing.ConsumeSucceeded += Consumed;
        billing.ConsumeFailed += NotConsumed;
    }

    public void UnRegisterListeners()
    {
        billing.PurchaseSucceeded -= Purchased;
        billing.PurchaseFailed -= NotPurchased;
        billing.ConsumeSucceeded -= Consumed;
        billing.ConsumeFailed -= NotConsumed;
    }

    public string NewToken() => "";
    public string ProofOf(Order order) => ReceiptModel.Of(order);

    public Task<PurchaseResult> PurchaseInternal(Order order)
    {
        var answer = latest = new();
        purchases.Add((order.Model.ProductId, answer));
        billing.PurchaseProduct(order.Model.ProductId);
        return Run.Current.Get<TestStore>().Patiently(answer.Task);
    }

    void Purchased(StorePurchase paid)
    {
        Run.Current.Note("On Myket Purchase Success");
        int index = purchases.FindLastIndex(purchase => purchase.Sku == paid.sku);
        if (index >= 0 && told.Add(paid.receipt)) Answer(index, new(true, new(paid.receipt)));
    }

    /// <summary>It names no product. Told twice, it must not end an earlier purchase that may still be paid.</summary>
    void NotPurchased(string error)
    {
        Run.Current.Note($"On Myket Purchase Failed , Err= {error}");
        bool isCancel = error.Contains(MyketBilling.CancelCode, StringComparison.Ordinal);
        Answer(purchases.FindIndex(purchase => purchase.Answer == latest), isCancel ? new(false) { Error = PaymentProcessError.UserCancelled, IsOver = true } : new(false));
    }

    void Answer(int index, PurchaseResult result)
    {
        if (index < 0) return;
        var (_, answer) = purchases[index];
        purchases.RemoveAt(index);
        answer.SetResult(result);
    }

    public async Task<OrderState> ConsumeInternal(Order order) => await Consume(order) != null ? OrderState.Paid : OrderState.Unknown;

    /// <summary>An open order may be consumed while the running one is.</summary>
    async Task<StorePurchase?> Consume(Order order)
    {
        Run.Current.Note("Myket Consume Api Called");
        Run.Current.Note($"ProductId= {order.Model.ProductId}");
        var consume = (Order: order, Answer: new Pending<StorePurchase?>());
        consumes.Add(consume);
        try { return await consume.Answer.For(() => billing.ConsumeProduct(order.Model.ProductId), null); }
        finally { consumes.Remove(consume); }
    }

    void Consumed(StorePurchase consumed)
    {
        Run.Current.Note("On Myket Consume Success");
        if (!toldConsumed.Add(consumed.receipt)) return;
        var waiting = consumes.Find(consume => consume.Order.Receipt is { } receipt ? receipt.PurchaseToken == consumed.receipt : consume.Order.Model.ProductId == consumed.sku).Answer;
        if (waiting != null) waiting.Answer(consumed);
        else
        {
            unheard[consumed.sku] = consumed;
            MainContainer.PurchaseHandler?.TakeUpOpenOrders();
        }
    }

    void NotConsumed(string error)
    {
        Run.Current.Note("On Myket Consume Failed");
        foreach (var consume in consumes.ToArray()) consume.Answer.Answer(null);
    }

    public bool AskingConsumes => !billing.CanBeAsked;

    public async Task<OrderFate> Ask(Order order)
    {
        if (billing.CanBeAsked) return TestStore.FateOf(await billing.Ask(order));
        return (unheard.Remove(order.Model.ProductId, out var known) ? known : await Consume(order)) is { } paid ? new(OrderState.Consumed, new(paid.receipt)) : new(OrderState.Unknown);
    }
}
