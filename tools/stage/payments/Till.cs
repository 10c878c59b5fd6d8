using Wemble.Shop;

namespace Wemble.Stage;

/// <summary>
/// A payment gateway for tests and acts. After <c>Till.Open()</c>, each purchase is paid at once, without a payment dialog or a server. The
/// rest of the shop works as with a real gateway.
/// </summary>
sealed class Till : IPurchaseHandler, IVerifier
{
    readonly Dictionary<string, PaymentStatus> orderStatuses = [];

    /// <summary>The player doesn't pay.</summary>
    public bool Refuses { get; set; }

    /// <summary>The player pays, but the game doesn't learn the result until the next <c>ResumeOpenOrders</c>.</summary>
    public bool LosesAnswers { get; set; }

    /// <summary>The player pays, but the store can't say whether an order was paid.</summary>
    public bool CannotTell { get; set; }

    /// <summary>The player pays, but the receipt can't be checked just now.</summary>
    public bool CannotVerify { get; set; }

    /// <summary>The player pays, but the store doesn't close the order just now.</summary>
    public bool CannotConsume { get; set; }

    public List<PurchaseModel> Paid { get; } = [];

    public static Till Open() => new Till().ConnectToGame();

    /// <summary>
    /// Replaces the game's gateways by this till. Needed again after each start of the game. The till still knows the earlier orders.
    /// </summary>
    public Till ConnectToGame()
    {
        MainContainer.PurchaseHandler?.Dispose();
        var gateway = new PaymentConfigurationModel(PaymentMethods.HostPurchase)
        {
            PaymentInitializer = new AlwaysReadyInitializer(), PaymentPurchaseHandler = this, Verifier = this,
        };
        MainContainer.PurchaseHandler = new([gateway]);
        return this;
    }

    public string NewToken() => $"order-{orderStatuses.Count}";

    public Task<PurchaseResult> PurchaseInternal(Order order)
    {
        orderStatuses[order.Token] = Refuses ? PaymentStatus.Invalid : PaymentStatus.Paid;
        if (!Refuses) Paid.Add(order.Model);
        return LosesAnswers ? Task.FromResult(new PurchaseResult(PaymentStatus.Unknown)) : AskAbout(order);
    }

    public Task<PaymentStatus> ConsumeInternal(Order order)
    {
        if (!CannotConsume) orderStatuses[order.Token] = PaymentStatus.Consumed;
        return Task.FromResult(CannotConsume ? PaymentStatus.Unknown : PaymentStatus.Consumed);
    }

    public Task<PaymentStatus> Verify(string serializedPayload) =>
        Task.FromResult(CannotVerify ? PaymentStatus.Unknown : PaymentStatus.Paid);

    public Task<PurchaseResult> AskAbout(Order order)
    {
        var status = CannotTell ? PaymentStatus.Unknown : orderStatuses.GetValueOrDefault(order.Token, PaymentStatus.Invalid);
        return Task.FromResult(new PurchaseResult(status, status == PaymentStatus.Paid ? new(order.Token) : null));
    }
}
