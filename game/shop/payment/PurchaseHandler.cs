namespace Wemble.Shop;

/// <summary>
/// Sells for money through the active payment gateway. Dialogs use <see cref="Checkout"/>, which also shows the player how the purchase
/// goes.
/// </summary>
public sealed class PurchaseHandler : IDisposable
{
    readonly Run run = Run.Current;
    readonly PaymentController controller;
    readonly OpenOrders orders;

    /// <param name="gateways">The gateways that may sell.</param>
    /// <param name="buildGateway">
    /// Builds any other gateway. It is needed for an open order that was bought through a gateway that sells nothing any more.
    /// </param>
    public PurchaseHandler(
        IEnumerable<PaymentConfigurationModel> gateways, Func<PaymentMethods, PaymentConfigurationModel?>? buildGateway = null)
    {
        controller = new(run);
        orders = new(run, method => controller.GatewayOf(method, buildGateway));
        foreach (var gateway in gateways) controller.Add(gateway);
    }

    public PaymentMethods? ActiveMethod => controller.Active?.Method;
    public bool IsPurchasing { get; private set; }

    /// <summary>Whether a purchase is running, or open orders of earlier purchases are being finished.</summary>
    public bool IsBusy => IsPurchasing || orders.IsBusy;

    /// <summary>
    /// Whether the last purchase was refused because the player may already have paid for an earlier order for the same product.
    /// </summary>
    public bool WasBlockedByUnknownPayment { get; private set; }

    /// <summary>Whether the last purchase failed, but its payment page may still be open in the browser.</summary>
    public bool IsStillPayable { get; private set; }

    /// <summary>
    /// Settled orders that the player hasn't been told about, because the dialog that sold them had stopped waiting. Whoever shows one to
    /// the player must remove it from this list.
    /// </summary>
    public List<Sale> UnseenSales => orders.UnseenSales;

    public bool IsInitialized()
    {
        if (controller.Active == null) run.Note("error: No Payment is Initialized Yet");
        return IsReady;
    }

    /// <summary>Like <see cref="IsInitialized"/>, but without writing to the log. For labels, which ask in every frame.</summary>
    public bool IsReady => controller.Active?.IsInitialized == true;

    /// <summary>Calls exactly one of the two callbacks, once. While another purchase runs, a new one fails at once.</summary>
    public void Purchase(PurchaseModel model, Action<Sale>? onSuccess, Action<PurchaseError>? onFailed)
    {
        if (IsPurchasing) onFailed?.Invoke(PurchaseError.PurchaseFailed);
        else if (!IsInitialized()) onFailed?.Invoke(PurchaseError.DontSupportPurchasing);
        else run.Watch(Sell(model, onSuccess, onFailed), "a purchase");
    }

    async Task Sell(PurchaseModel model, Action<Sale>? onSuccess, Action<PurchaseError>? onFailed)
    {
        IsPurchasing = true;
        var purchase = new PurchaseAttempt(run, controller, orders, model);
        var sale = await purchase.Complete();
        IsPurchasing = false;
        WasBlockedByUnknownPayment = purchase.IsBlockedByUnknownPayment;
        IsStillPayable = purchase.IsStillPayable;
        if (sale == null) onFailed?.Invoke(purchase.Error);
        else if (onSuccess == null) UnseenSales.Add(sale);  // the shop or the map shows it later
        else onSuccess(sale);
    }

    /// <summary>Finishes orders that an earlier run or a lost reply has left unfinished.</summary>
    public void ResumeOpenOrders() => orders.ResumeAll();

    /// <summary>Asks the store for the names and prices of products.</summary>
    public void Query(IReadOnlyList<string> productIds)
    {
        if (IsInitialized()) run.Watch(controller.QueryProducts(productIds), "asking for products");
    }

    /// <returns>Null if the active store has sent nothing about the product.</returns>
    public ProductInfo? GetProductInfo(string productId)
    {
        var product = controller.GetProductInfo(productId);
        if (product == null) run.Note($"Dont Have ProductInfo for sku: {productId}");
        return product;
    }

    /// <summary>Like <see cref="GetProductInfo"/>, but without writing to the log. For labels, which ask in every frame.</summary>
    internal ProductInfo? FindProductInfo(string productId) => controller.GetProductInfo(productId);

    public void Dispose() => controller.UnRegisterListeners();
}
