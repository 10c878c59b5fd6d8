using Wemble.Online;

namespace Wemble.Shop;

/// <summary>A purchase in a store's books. The amount is in rial.</summary>
sealed record StorePurchase(StoreState state, string sku = "", string order = "", string receipt = "", long amount = 0, string signature = "")
{
    public StoreReceipt Told => new(sku, state == StoreState.Unpaid ? "" : receipt);
}

enum StoreState { Unpaid, Paid, Consumed, Closed }

/// <summary>What the three stand-in stores share: the sheet, the books on the server, the switches. Null is a failure everywhere.</summary>
sealed class TestStore(Run run)
{
    const int LateSeconds = 40;

    TestStoreSheet? sheet;

    StoreSwitches Switches => run.Get<StoreSwitches>();

    public bool IsAskingHere => sheet is { IsGone: false };

    /// <summary>Does a step and tells its outcome, as the switches let it.</summary>
    public void Do<T>(StoreStep step, Func<Task<T?>> work, Action<T?> tell) where T : class => run.Watch(Work(Switches[step], work, tell), $"the test store's {step}");

    async Task Work<T>(StoreTrouble trouble, Func<Task<T?>> work, Action<T?> tell) where T : class
    {
        if (trouble == StoreTrouble.Hangs) return;
        var outcome = trouble == StoreTrouble.Refuses ? null : await work();
        if (trouble == StoreTrouble.AnswersLate) await Delay(LateSeconds);
        tell(outcome);
        if (trouble != StoreTrouble.AnswersTwice) return;
        await Delay(1);
        tell(outcome);
    }

    /// <summary>The same for who awaits it: the first answer counts.</summary>
    public Task<T?> Call<T>(StoreStep step, Func<Task<T?>> work) where T : class
    {
        var answer = new TaskCompletionSource<T?>();
        Do(step, work, outcome => answer.TrySetResult(outcome));
        return answer.Task;
    }

    Task Delay(int seconds) => Task.Delay(TimeSpan.FromSeconds(seconds), run.Clock);

    public static Task<object?> Connect() => Task.FromResult<object?>(new());

    public static Task<StoreProduct[]?> Products(string store, IEnumerable<string> skus) => Post<StoreProduct[]>(store, "products", new { skus = skus.ToArray() });

    /// <returns>Still unpaid: the player has cancelled.</returns>
    public async Task<StorePurchase?> Buy(string store, string sku, string order = "", long amount = 0)
    {
        if (await Post<StorePurchase>(store, "begin", new { buyer = run.Get<OrderJournal>().Buyer, sku, order, amount }) is not { } begun) return null;
        return (Switches.PaysWithoutSheet ? !Switches.Cancels : await AskThePlayer(begun)) ? await Post<StorePurchase>(store, "pay", new { begun.receipt }) : begun;
    }

    Task<bool> AskThePlayer(StorePurchase purchase)
    {
        sheet = MainContainer.PopupManager.ShowDialog<TestStoreSheet>(TestStoreSheet.Path);
        return sheet.Ask(purchase.sku, (int)(purchase.amount / PurchaseUtil.RialInToman));
    }

    public static Task<StorePurchase?> Consume(string store, string receipt) => Post<StorePurchase>(store, "consume", new { receipt });

    /// <summary>What this player owns of it.</summary>
    public Task<StorePurchase?> ConsumeProduct(string store, string sku) => Post<StorePurchase>(store, "consume", new { buyer = run.Get<OrderJournal>().Buyer, sku });

    /// <summary>What became of an order; an unpaid one is closed for good.</summary>
    public Task<PurchaseResult>? Ask(string store, Order order, Func<StorePurchase?, Task<StorePurchase?>>? check = null)
    {
        return Switches.HasNoQuestion ? null : Fate();

        async Task<PurchaseResult> Fate()
        {
            var purchase = await Call(StoreStep.Ask, () => Post<StorePurchase>(store, "ask",
                new { buyer = order.Buyer, sku = order.Model.ProductId, order = order.Token, receipt = order.Receipt?.PurchaseToken ?? "" }));
            if (check != null) purchase = await check(purchase);
            return purchase?.state switch
            {
                StoreState.Paid => new(OrderState.Paid, new(purchase.receipt)),
                StoreState.Consumed => new(OrderState.Consumed, new(purchase.receipt)),
                StoreState.Closed => new(OrderState.Closed),
                _ => PurchaseResult.Silence,
            };
        }
    }

    public static async Task<string?> PublicKey() => (await Send<Key>(new("key", HttpMethod.Get)))?.key;

    sealed record Key(string key);

    static Task<T?> Post<T>(string store, string step, object body) where T : class => Send<T>(new($"{store}/{step}", HttpMethod.Post, body));

    static async Task<T?> Send<T>(HttpRequest request) where T : class =>
        (await new HttpRequestHandler(ServerAddresses.Of("payments/store/").AbsoluteUri).SendRequestAsync<T>(request)).ParsedBody;
}
