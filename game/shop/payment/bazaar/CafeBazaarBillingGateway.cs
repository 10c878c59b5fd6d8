namespace Wemble.Shop;

/// <summary>
/// The gateway of the store Cafe Bazaar. One class does the work of all its parts, because each is a single call of the store's library.
/// </summary>
sealed class CafeBazaarBillingGateway(IBazaarClient client, string initKey, string verificationBaseUrl)
    : IInitializer, IQueryHandler, IPurchaseHandler, IVerifier
{
    readonly StoreReplies replies = new(client);

    public async Task<InitializationResult> InitializeInternal()
    {
        bool isConnected = await client.WaitFor(client.Connect(initKey), resultIfSilent: false);
        return new(isConnected);
    }

    public bool IsInitialized() => true;  // only asked after the game has connected to the store

    public async Task<QueryResult> QueryInternal(IReadOnlyList<string> productIds)
    {
        var products = await client.WaitFor(client.GetSkuDetails(JoinIds(productIds)), resultIfSilent: null);
        return products == null ? new(null) : StorePrice.Read(products, StorePrice.Rial);
    }

    /// <summary>Joins the ids as the store's library expects them: each is followed by a comma, also the last one.</summary>
    public static string JoinIds(IEnumerable<string> productIds) => string.Concat(productIds.Select(id => id + ","));

    /// <summary>The store knows no order tokens.</summary>
    public string NewToken() => "";

    public string VerificationPayloadFor(Order order) => ReceiptModel.PayloadFor(order);

    public Task<PurchaseResult> PurchaseInternal(Order order) => replies.WaitFor(order, Pay(order.Model.ProductId));

    async Task<PurchaseResult> Pay(string productId)
    {
        var receipt = await client.Purchase(productId);
        bool isCancelled = receipt is { Token: "" };
        if (isCancelled) return new(PaymentStatus.Unpaid);
        if (receipt == null || receipt.ProductId != productId) return new(PaymentStatus.Unknown);
        return new(PaymentStatus.Paid, new(receipt.Token));
    }

    public async Task<PaymentStatus> ConsumeInternal(Order order) => (await replies.WaitFor(order, Consume(order))).Status;

    async Task<PurchaseResult> Consume(Order order)
    {
        if (!await client.Consume(order.Receipt!.PurchaseToken)) return new(PaymentStatus.Unknown);
        Run.Current.Note($"=={order.Model.ProductId} Consumed");
        return new(PaymentStatus.Consumed);
    }

    public Task<PurchaseResult> AskAbout(Order order) => replies.AskAbout(order) ?? Task.FromResult(PurchaseResult.NoReply);

    public Task<PaymentStatus> Verify(string serializedPayload)
    {
        var (product, token) = ReceiptModel.Read(serializedPayload);
        string path = $"{Uri.EscapeDataString(product)}/token/{Uri.EscapeDataString(token)}";
        return new VerificationRequestHandler(verificationBaseUrl, path).CheckForVerification();
    }
}
