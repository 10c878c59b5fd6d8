using Wemble.Foundation;
using Wemble.Shop;

namespace Wemble.Stage;

/// <summary>
/// A gateway without sheet or server, for tests and acts of whatever sells: after <c>Till.Open()</c> each purchase is paid at once.
/// Orders take the same way through the journal as with any other.
/// </summary>
sealed class Till : IPurchaseHandler
{
    readonly Dictionary<string, OrderState> books = [];

    /// <summary>The player doesn't pay.</summary>
    public bool Refuses { get; set; }

    /// <summary>The player pays, but the screen hears of a failure: the order is settled at the next <c>TakeUpOpenOrders</c>.</summary>
    public bool LosesAnswers { get; set; }

    public List<PurchaseModel> Paid { get; } = [];

    public static Till Open()
    {
        var till = new Till();
        MainContainer.PurchaseHandler?.Dispose();
        MainContainer.PurchaseHandler = new([new(PaymentMethods.HostPurchase) { PaymentInitializer = new AlwaysReadyInitializer(), PaymentPurchaseHandler = till }]);
        return till;
    }

    public string NewToken() => $"order-{books.Count}";

    public Task<PurchaseResult> PurchaseInternal(Order order)
    {
        books[order.Token] = Refuses ? OrderState.Closed : OrderState.Paid;
        if (!Refuses) Paid.Add(order.Model);
        return Task.FromResult(new PurchaseResult(Refuses || LosesAnswers ? null : Payment(order)));
    }

    public Task<bool> ConsumeInternal(Order order)
    {
        books[order.Token] = OrderState.Consumed;
        return Task.FromResult(true);
    }

    public Task<OrderFate> Ask(Order order) => Task.FromResult(new OrderFate(books.GetValueOrDefault(order.Token, OrderState.Closed), Payment(order)));

    static PurchaseSuccessModel Payment(Order order) => new("", new(order.Token));
}
