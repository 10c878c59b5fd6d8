using Wemble.Online;

namespace Wemble.Shop;

/// <summary>A purchase, as the local server stores it for the stand-in stores.</summary>
/// <param name="amount">The price in rial.</param>
sealed record StorePurchase(
    StoreState state, string sku = "", string order = "", string receipt = "", long amount = 0, string signature = "")
{
    /// <summary>The receipt that the game gets. It has an empty token if the player hasn't paid.</summary>
    public StoreReceipt ReceiptForGame => new(sku, state == StoreState.Unpaid ? "" : receipt);
}

enum StoreState { Unpaid, Paid, Consumed, Closed }

/// <summary>
/// What the three stand-in stores have in common: the payment sheet, the requests to the local server that stores the purchases, and the
/// troubles that <see cref="StoreSwitches"/> can cause. A result is null if the step has failed.
/// </summary>
sealed class TestStore(Run run)
{
    /// <summary>Longer than the game waits for a reply (see <see cref="StoreTimeout"/>).</summary>
    const int LateSeconds = 40;

    TestStoreSheet? sheet;

    StoreSwitches Switches => run.Get<StoreSwitches>();

    public bool IsSheetOpen => sheet is { IsGone: false };

    /// <summary>Does one step of the store, with the trouble that is switched on for it.</summary>
    /// <param name="onDone">Called with the result. It may be called late, twice or never.</param>
    public void Do<T>(StoreStep step, Func<Task<T?>> work, Action<T?> onDone) where T : class =>
        run.Watch(DoWithTrouble(Switches[step], work, onDone), $"the test store's {step}");

    /// <param name="trouble">What a developer has chosen to go wrong in this step.</param>
    async Task DoWithTrouble<T>(StoreTrouble trouble, Func<Task<T?>> work, Action<T?> onDone) where T : class
    {
        if (trouble == StoreTrouble.Hangs) return;
        var result = trouble == StoreTrouble.Refuses ? null : await work();
        if (trouble == StoreTrouble.AnswersLate) await Delay(LateSeconds);
        onDone(result);
        if (trouble != StoreTrouble.AnswersTwice) return;
        await Delay(1);
        onDone(result);
    }

    /// <summary>Like <see cref="Do"/>, for libraries whose calls return the result. Only the first answer counts.</summary>
    public Task<T?> Call<T>(StoreStep step, Func<Task<T?>> work) where T : class
    {
        var answer = new TaskCompletionSource<T?>();
        Do(step, work, result => answer.TrySetResult(result));
        return answer.Task;
    }

    Task Delay(int seconds) => Task.Delay(TimeSpan.FromSeconds(seconds), run.Clock);

    /// <summary>There is nothing to do. The result is an empty object, because null would mean that the step has failed.</summary>
    public static Task<object?> Connect() => Task.FromResult<object?>(new());

    public static Task<StoreProduct[]?> Products(string store, IEnumerable<string> skus) =>
        Post<StoreProduct[]>(store, "products", new { skus = skus.ToArray() });

    /// <summary>Begins a purchase, and asks the player to pay.</summary>
    /// <returns>An unpaid purchase if the player has cancelled.</returns>
    public async Task<StorePurchase?> Buy(string store, string sku, string order = "", long amount = 0)
    {
        var purchase = await Post<StorePurchase>(store, "begin", new { buyer = run.Get<OrderJournal>().Buyer, sku, order, amount });
        if (purchase == null) return null;
        bool pays = Switches.PaysWithoutSheet ? !Switches.Cancels : await AskPlayerToPay(purchase);
        return pays ? await Post<StorePurchase>(store, "pay", new { purchase.receipt }) : purchase;
    }

    Task<bool> AskPlayerToPay(StorePurchase purchase)
    {
        sheet = MainContainer.PopupManager.ShowDialog<TestStoreSheet>(TestStoreSheet.Path);
        return sheet.Ask(purchase.sku, (int)(purchase.amount / PurchaseUtil.RialInToman));
    }

    public static Task<StorePurchase?> Consume(string store, string receipt) => Post<StorePurchase>(store, "consume", new { receipt });

    /// <summary>Consumes this player's payment for a product.</summary>
    public Task<StorePurchase?> ConsumeProduct(string store, string sku) =>
        Post<StorePurchase>(store, "consume", new { buyer = run.Get<OrderJournal>().Buyer, sku });

    /// <summary>Asks whether an order was paid. If it wasn't, the server closes it now, so that it can't be paid any more.</summary>
    /// <param name="checkSignature">Returns the purchase, or null if its signature is wrong. Only for stores that sign purchases.</param>
    /// <returns>
    /// Null instead of a task if a developer has switched on <see cref="StoreSwitches.CannotAskAboutOrders"/>: many real stores can't be
    /// asked either.
    /// </returns>
    public Task<PurchaseResult>? AskAbout(string store, Order order, Func<StorePurchase?, Task<StorePurchase?>>? checkSignature = null)
    {
        return Switches.CannotAskAboutOrders ? null : AskServer();

        async Task<PurchaseResult> AskServer()
        {
            string receipt = order.Receipt?.PurchaseToken ?? "";
            var request = new { buyer = order.Buyer, sku = order.Model.ProductId, order = order.Token, receipt };
            var purchase = await Call(StoreStep.Ask, () => Post<StorePurchase>(store, "ask", request));
            if (checkSignature != null) purchase = await checkSignature(purchase);
            return purchase?.state switch
            {
                StoreState.Paid => new(PaymentStatus.Paid, new(purchase.receipt)),
                StoreState.Consumed => new(PaymentStatus.Consumed, new(purchase.receipt)),
                StoreState.Closed => new(PaymentStatus.Invalid),
                _ => PurchaseResult.NoReply,
            };
        }
    }

    /// <summary>Gets the key with which the signatures of the test store can be checked.</summary>
    public static async Task<string?> PublicKey()
    {
        var reply = await Send<Key>(new("key", HttpMethod.Get));
        return reply?.key;
    }

    sealed record Key(string key);

    static Task<T?> Post<T>(string store, string step, object body) where T : class =>
        Send<T>(new($"{store}/{step}", HttpMethod.Post, body));

    static async Task<T?> Send<T>(HttpRequest request) where T : class
    {
        var reply = await new HttpRequestHandler(ServerAddresses.Of("payments/store/").AbsoluteUri).SendRequestAsync<T>(request);
        return reply.ParsedBody;
    }
}
