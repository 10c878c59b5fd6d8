using Wemble.Online;

namespace Wemble.Shop;

/// <summary>A purchase in a store's books. The amount is in rial.</summary>
sealed record StorePurchase(StoreState state, string sku = "", string order = "", string receipt = "", long amount = 0, string signature = "");

enum StoreState { Unpaid, Paid, Consumed, Closed }

sealed record StoreProduct(string sku, string title, string price);

/// <summary>What the three stand-in stores share: the sheet, the books on the server, the switches. Null is a failure everywhere.</summary>
sealed class TestStore(Run run)
{
    const int SilentSecondsAtMost = 30, LateSeconds = 40;

    TestStoreSheet? sheet;

    StoreSwitches Switches => run.Get<StoreSwitches>();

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

    /// <summary>The same for who awaits it: the first answer counts, and silence is a failure.</summary>
    public Task<T?> Call<T>(StoreStep step, Func<Task<T?>> work) where T : class
    {
        var pending = new Pending<T?>();
        return pending.For(() => Do(step, work, pending.Answer), null);
    }

    /// <summary>The player may look at the sheet for as long as they like, also at one that lies in a window of the store's own.</summary>
    public async Task<T> Patiently<T>(Task<T> answer, T silence)
    {
        for (int silent = 0; !answer.IsCompleted && silent < SilentSecondsAtMost; silent = sheet is { IsGone: false } || run.Get<DeepLinkUtility>().IsAway ? 0 : silent + 1)
            await Task.WhenAny(answer, Delay(1));
        return answer.IsCompleted ? await answer : silence;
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

    public bool CanBeAsked => !Switches.HasNoQuestion;

    /// <summary>What became of an order; an unpaid one is closed for good.</summary>
    public Task<StorePurchase?> Ask(string store, Order order) => Call(StoreStep.Ask, () => Post<StorePurchase>(store, "ask",
        new { buyer = order.Buyer, sku = order.Model.ProductId, order = order.Token, receipt = order.Receipt?.PurchaseToken ?? "" }));

    public static PurchaseResult FateOf(StorePurchase? purchase) => purchase?.state switch
    {
        StoreState.Paid => new(OrderState.Paid, new(purchase.receipt)),
        StoreState.Consumed => new(OrderState.Consumed, new(purchase.receipt)),
        StoreState.Closed => new(OrderState.Closed),
        _ => new(OrderState.Unknown),
    };

    public static async Task<string?> PublicKey() => (await Send<Key>(new("key", HttpMethod.Get)))?.key;

    sealed record Key(string key);

    static Task<T?> Post<T>(string store, string step, object body) where T : class => Send<T>(new($"{store}/{step}", HttpMethod.Post, body));

    static async Task<T?> Send<T>(HttpRequest request) where T : class =>
        (await new HttpRequestHandler(ServerAddresses.Of("payments/store/").AbsoluteUri).SendRequestAsync<T>(request)).ParsedBody;
}
