namespace Wemble.Shop;

/// <summary>
/// Starts the payment gateways, each of which sells through one store. One gateway is active: the player pays through it. After too many
/// failures, the next gateway becomes the active one.
/// </summary>
sealed class PaymentController(Run run)
{
    /// <summary>The gateways that can sell, the preferred ones first, each with what its store has told about its products.</summary>
    readonly List<(PaymentConfigurationModel Gateway, Dictionary<string, ProductInfo> Products)> gateways = [];

    /// <summary>The start of each gateway. Its result is null if the gateway can't be used.</summary>
    readonly Dictionary<PaymentMethods, Task<PaymentConfigurationModel?>> starts = [];

    readonly List<PaymentConfigurationModel> listeningGateways = [];

    /// <summary>
    /// The active gateway's position in <see cref="gateways"/>. If a preferred gateway gets ready later, the others move down, and the one
    /// that then stands at this position is active.
    /// </summary>
    int activeIndex;

    public PaymentConfigurationModel? Active => gateways.Count == 0 ? null : gateways[activeIndex].Gateway;

    public void Add(PaymentConfigurationModel gateway)
    {
        var start = StartSelling(gateway);
        starts[gateway.Method] = start;
        run.Watch(start, "starting a gateway");
    }

    /// <returns>Null if the gateway can't be used.</returns>
    async Task<PaymentConfigurationModel?> StartSelling(PaymentConfigurationModel gateway)
    {
        if (await Initialize(gateway) == null) return null;

        // The list is sorted by priority. Gateways of the same priority stay in the order in which they got ready.
        int index = gateways.FindLastIndex(other => other.Gateway.Priority <= gateway.Priority) + 1;
        gateways.Insert(index, (gateway, Products: []));
        Note("Initialized");

        var productIds = gateway.QueryAfterInitialization;
        if (productIds == null) return gateway;
        Note("Is Querying After Initialization");
        await QueryProducts(productIds);
        return gateway;
    }

    /// <summary>
    /// Finds the gateway through which an open order was bought. If it isn't in use any more, or failed to start, it is started again for
    /// this order, but it doesn't sell anything new.
    /// </summary>
    /// <returns>Null if the gateway can't be used now.</returns>
    public async Task<PaymentConfigurationModel?> GatewayOf(
        PaymentMethods method, Func<PaymentMethods, PaymentConfigurationModel?>? buildGateway)
    {
        if (starts.TryGetValue(method, out var earlierStart))
        {
            var gateway = await earlierStart;
            if (gateway != null) return gateway;
        }
        var newGateway = buildGateway?.Invoke(method);
        if (newGateway == null) return null;
        var start = Initialize(newGateway);
        starts[method] = start;
        return await start;
    }

    /// <returns>Null if the gateway can't be used.</returns>
    async Task<PaymentConfigurationModel?> Initialize(PaymentConfigurationModel gateway)
    {
        listeningGateways.Add(gateway);
        foreach (var part in gateway.Parts) part.RegisterListeners();
        var initializer = gateway.PaymentInitializer;
        bool isReady = initializer != null && await TryInitialize(initializer);
        if (isReady) return gateway;
        StopListening(gateway);  // otherwise it would also react to the events of a later gateway for the same store
        return null;
    }

    async Task<bool> TryInitialize(IInitializer initializer)
    {
        Note("Starting Initialization");
        try
        {
            var result = await initializer.InitializeInternal();
            if (result.IsSuccess) return true;
        }
        catch (Exception e) { run.Report(e, "a store's library"); }
        Note("Initialization Failed");
        return false;
    }

    void StopListening(PaymentConfigurationModel gateway)
    {
        listeningGateways.Remove(gateway);
        foreach (var part in gateway.Parts) part.UnRegisterListeners();
    }

    public void UnRegisterListeners()
    {
        foreach (var gateway in listeningGateways.ToArray()) StopListening(gateway);
    }

    /// <summary>Asks the active gateway's store for the names and prices of products.</summary>
    public async Task QueryProducts(IReadOnlyList<string> productIds)
    {
        var (gateway, products) = gateways[activeIndex];
        if (!gateway.IsInitialized)
        {
            Fail("PaymentNotInitializedYet.", PaymentProcessError.DoesNotSupportPurchasing);
            return;
        }
        if (gateway.PaymentQueryHandler == null) return;
        Note("Starting Query");
        var result = await gateway.PaymentQueryHandler.QueryInternal(productIds);
        OnQueryResult(result, products);
    }

    /// <summary>Adds the store's answer to the known products. If the query has failed, the next gateway may take over.</summary>
    void OnQueryResult(QueryResult result, Dictionary<string, ProductInfo> products)
    {
        if (result.ProductInfos == null)
        {
            Note($"Query Failed - Reason: {result.Reason}");
            SwitchGatewayIfNeeded(PaymentProcessError.QueryFailed);
            return;
        }
        Note("Query Successful");
        foreach (var product in result.ProductInfos)
        {
            run.Note($"Info Description= {product.Description} Info Price= {product.Price} Info Title= {product.Title} "
                + $"Info ProductId= {product.ProductId}");
            products[product.ProductId] = product;
        }
    }

    /// <returns>Null if the active store has sent nothing about the product.</returns>
    public ProductInfo? GetProductInfo(string productId) =>
        Active == null ? null : gateways[activeIndex].Products.GetValueOrDefault(productId);

    /// <summary>Logs a failure of the active gateway. The next gateway may take over.</summary>
    public void Fail(string reason, PaymentProcessError error)
    {
        Note($"Calling On Failed Delegate - Reason: {reason}");
        SwitchGatewayIfNeeded(error);
    }

    void SwitchGatewayIfNeeded(PaymentProcessError error)
    {
        if (Active is not { } gateway) return;
        // A gateway without a switch behaviour is replaced after any failure.
        if (gateway.SwitchBehavior == null) run.Note("[PaymentSwitch] Applying AlwaysGoNext behavior.");
        bool mustSwitch = gateway.SwitchBehavior?.DetermineNextSwitchResult(error) ?? true;
        if (mustSwitch) activeIndex = (activeIndex + 1) % gateways.Count;
    }

    public void Note(string line) => run.Note($"PaymentController {line}");
}
