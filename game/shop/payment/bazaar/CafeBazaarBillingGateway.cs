namespace Wemble.Shop;

/// <summary>All parts of this gateway in one: each is a single call of the store's client.</summary>
sealed class CafeBazaarBillingGateway(IBazaarClient payment, string initKey, string verificationBaseUrl) : IInitializer, IQueryHandler, IPurchaseHandler, IVerifier
{
    readonly StoreWords words = new(payment);

    public async Task<InitializationResult> InitializeInternal() => new(await payment.Await(payment.Connect(initKey), false));
    public bool IsInitialized() => true;

    public static string Joined(IEnumerable<string> productIds) => string.Concat(productIds.Select(id => id + ","));

    public async Task<QueryResult> QueryInternal(IReadOnlyList<string> productIds) =>
        await payment.Await(payment.GetSkuDetails(Joined(productIds)), null) is { } products ? StorePrice.Read(products, StorePrice.Rial) : new(null);

    public string NewToken() => "";

    public string ProofOf(Order order) => ReceiptModel.Of(order);

    public Task<PurchaseResult> PurchaseInternal(Order order) => words.Await(order, Pay(order.Model.ProductId));

    async Task<PurchaseResult> Pay(string productId) => await payment.Purchase(productId) switch
    {
        { Token: "" } => new(OrderState.Unpaid),
        { } paid when paid.ProductId == productId => new(OrderState.Paid, new(paid.Token)),
        _ => new(OrderState.Unknown),
    };

    public async Task<OrderState> ConsumeInternal(Order order) => (await words.Await(order, Consume(order))).State;

    async Task<PurchaseResult> Consume(Order order)
    {
        if (!await payment.Consume(order.Receipt!.PurchaseToken)) return new(OrderState.Unknown);
        Run.Current.Note($"=={order.Model.ProductId} Consumed");
        return new(OrderState.Consumed);
    }

    public Task<PurchaseResult> Ask(Order order) => words.Ask(order) ?? Task.FromResult(PurchaseResult.Silence);

    public Task<OrderState> Verify(string serializedPayload)
    {
        var (product, token) = ReceiptModel.Read(serializedPayload);
        return new VerificationRequestHandler(verificationBaseUrl, $"{Uri.EscapeDataString(product)}/token/{Uri.EscapeDataString(token)}").CheckForVerification();
    }
}
