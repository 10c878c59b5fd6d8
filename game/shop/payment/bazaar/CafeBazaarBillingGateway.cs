namespace Wemble.Shop;

/// <summary>All parts of this gateway in one: each is a single call of the store's client.</summary>
sealed class CafeBazaarBillingGateway(BazaarClient payment, string verificationBaseUrl) : IInitializer, IQueryHandler, IPurchaseHandler, IVerifier
{
    public async Task<InitializationResult> InitializeInternal() => new(await payment.Connect());
    public bool IsInitialized() => true;

    public static string Joined(IEnumerable<string> productIds) => string.Concat(productIds.Select(id => id + ","));

    public async Task<QueryResult> QueryInternal(IReadOnlyList<string> productIds) =>
        await payment.GetSkuDetails(Joined(productIds)) is { } products ? StorePrice.Read(products, StorePrice.Rial) : new(null);

    public string NewToken() => "";

    public string ProofOf(Order order) => ReceiptModel.Of(order);

    public Task<PurchaseResult> PurchaseInternal(Order order) => Run.Current.Get<TestStore>().Patiently(Pay(order.Model.ProductId));

    async Task<PurchaseResult> Pay(string productId) => await payment.Purchase(productId) switch
    {
        { state: StoreState.Paid } paid when paid.sku == productId => new(true, new(paid.receipt)),
        { state: StoreState.Unpaid } => new(false) { IsOver = true },
        _ => new(false),
    };

    public async Task<OrderState> ConsumeInternal(Order order)
    {
        if (order.Receipt == null || !await payment.Consume(order.Receipt.PurchaseToken)) return OrderState.Unknown;
        Run.Current.Note($"=={order.Model.ProductId} Consumed");
        return OrderState.Paid;
    }

    public async Task<OrderFate> Ask(Order order) => payment.CanBeAsked ? TestStore.FateOf(await payment.Ask(order)) : new(OrderState.Unpaid);

    public Task<OrderState> Verify(string serializedPayload)
    {
        var (product, token) = ReceiptModel.Read(serializedPayload);
        return new VerificationRequestHandler(verificationBaseUrl, $"{Uri.EscapeDataString(product)}/token/{Uri.EscapeDataString(token)}").CheckForVerification();
    }
}
