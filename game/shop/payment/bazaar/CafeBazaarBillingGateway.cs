namespace Wemble.Shop;

/// <summary>All parts of this gateway in one: each is a single call of the store's client.</summary>
sealed class CafeBazaarBillingGateway(BazaarClient payment, string verificationBaseUrl) : IInitializer, IQueryHandler, IPurchaseHandler, IVerifier
{
    readonly StoreWords words = new();

    public async Task<InitializationResult> InitializeInternal() => new(await payment.Connect());
    public bool IsInitialized() => true;

    public static string Joined(IEnumerable<string> productIds) => string.Concat(productIds.Select(id => id + ","));

    public async Task<QueryResult> QueryInternal(IReadOnlyList<string> productIds) =>
        await payment.GetSkuDetails(Joined(productIds)) is { } products ? StorePrice.Read(products, StorePrice.Rial) : new(null);

    public string NewToken() => "";

    public string ProofOf(Order order) => ReceiptModel.Of(order);

    public Task<PurchaseResult> PurchaseInternal(Order order) => words.Await(order, () => Run.Current.Watch(Pay(order), "paying at the store"));

    async Task Pay(Order order) => words.Tell(order, await payment.Purchase(order.Model.ProductId) switch
    {
        { state: StoreState.Paid } paid when paid.sku == order.Model.ProductId => new(OrderState.Paid, new(paid.receipt)),
        { state: StoreState.Unpaid } => new(OrderState.Unpaid),
        _ => new(OrderState.Unknown),
    });

    public async Task<OrderState> ConsumeInternal(Order order)
    {
        if (!await payment.Consume(order.Receipt!.PurchaseToken)) return OrderState.Unknown;
        Run.Current.Note($"=={order.Model.ProductId} Consumed");
        return OrderState.Consumed;
    }

    public async Task<PurchaseResult> Ask(Order order) => payment.CanBeAsked ? TestStore.FateOf(await payment.Ask(order)) : new(OrderState.Unknown);

    public Task<OrderState> Verify(string serializedPayload)
    {
        var (product, token) = ReceiptModel.Read(serializedPayload);
        return new VerificationRequestHandler(verificationBaseUrl, $"{Uri.EscapeDataString(product)}/token/{Uri.EscapeDataString(token)}").CheckForVerification();
    }
}
