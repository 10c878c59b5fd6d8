namespace Wemble.Shop;

/// <summary>Starts the gateways, keeps one of them active, and moves on to the next after failures.</summary>
sealed class PaymentController(Run run)
{
    readonly List<(PaymentConfigurationModel Model, Dictionary<string, ProductInfo> Products)> initialized = [];
    readonly Dictionary<PaymentMethods, Task<PaymentConfigurationModel?>> started = [];
    readonly List<PaymentConfigurationModel> listening = [];

    /// <summary>A position, not a gateway: one that gets ready later and is preferred takes the place.</summary>
    int activeConfigurationModelIndex;

    public PaymentConfigurationModel? Active => initialized.Count == 0 ? null : initialized[activeConfigurationModelIndex].Model;

    public void Add(PaymentConfigurationModel model) => run.Watch(started[model.Method] = Join(model), "starting a gateway");

    /// <summary>The gateway of an open order. One that is no longer on the list, or that failed to start, is started for it, but sells nothing.</summary>
    public async Task<PaymentConfigurationModel?> GatewayOf(PaymentMethods method, Func<PaymentMethods, PaymentConfigurationModel?>? build)
    {
        if (started.TryGetValue(method, out var known) && await known is { } ready) return ready;
        return build?.Invoke(method) is { } model ? await (started[method] = Initialize(model)) : null;
    }

    async Task<PaymentConfigurationModel?> Join(PaymentConfigurationModel model)
    {
        if (await Initialize(model) == null) return null;
        initialized.Insert(initialized.FindLastIndex(other => other.Model.Priority <= model.Priority) + 1, (model, []));
        Note("Initialized");
        if (model.QueryAfterInitialization is not { } productIds) return model;
        Note("Is Querying After Initialization");
        await Query(productIds);
        return model;
    }

    /// <returns>Null: it can't be used. Another of its kind may be tried later, and both would hear the same library.</returns>
    async Task<PaymentConfigurationModel?> Initialize(PaymentConfigurationModel model)
    {
        listening.Add(model);
        foreach (var part in model.Parts) part.RegisterListeners();
        if (model.PaymentInitializer is { } store && await IsReady(store)) return model;
        StopListening(model);
        return null;
    }

    async Task<bool> IsReady(IInitializer store)
    {
        Note("Starting Initialization");
        try
        {
            if ((await store.InitializeInternal()).IsSuccess) return true;
        }
        catch (Exception e) { run.Report(e, "a store's library"); }
        Note("Initialization Failed");
        return false;
    }

    void StopListening(PaymentConfigurationModel model)
    {
        listening.Remove(model);
        foreach (var part in model.Parts) part.UnRegisterListeners();
    }

    public void UnRegisterListeners()
    {
        foreach (var model in listening.ToArray()) StopListening(model);
    }

    public async Task Query(IReadOnlyList<string> productIds)
    {
        var (model, products) = initialized[activeConfigurationModelIndex];
        if (!model.IsInitialized) Fail("PaymentNotInitializedYet.", PaymentProcessError.DoesNotSupportPurchasing);
        else if (model.PaymentQueryHandler is { } store)
        {
            Note("Starting Query");
            TakeAnswer(await store.QueryInternal(productIds), products);
        }
    }

    void TakeAnswer(QueryResult result, Dictionary<string, ProductInfo> products)
    {
        if (result.ProductInfos == null)
        {
            Note($"Query Failed - Reason: {result.Reason}");
            CheckPaymentSwitch(PaymentProcessError.QueryFailed);
            return;
        }
        Note("Query Successful");
        foreach (var product in result.ProductInfos)
        {
            run.Note($"Info ProductId= {product.ProductId} Info Title= {product.Title} Info Price= {product.Price}");
            products[product.ProductId] = product;
        }
    }

    public ProductInfo? GetProductInfo(string productId) => Active == null ? null : initialized[activeConfigurationModelIndex].Products.GetValueOrDefault(productId);

    public void Fail(string reason, PaymentProcessError error)
    {
        Note($"Calling On Failed Delegate - Reason: {reason}");
        CheckPaymentSwitch(error);
    }

    void CheckPaymentSwitch(PaymentProcessError error)
    {
        if (Active is { } gateway && gateway.SwitchBehavior?.DetermineNextSwitchResult(error) != false)
            activeConfigurationModelIndex = (activeConfigurationModelIndex + 1) % initialized.Count;
    }

    public void Note(string line) => run.Note($"PaymentController {line}");
}
