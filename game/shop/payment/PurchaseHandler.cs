namespace Wemble.Shop;

/// <summary>Sells for money through whichever gateway is active. Screens call <see cref="Checkout"/>, which adds the dialogs.</summary>
public sealed class PurchaseHandler : IDisposable
{
    readonly Run run = Run.Current;
    readonly PaymentController controller;
    readonly OpenOrders orders;

    /// <param name="former">Builds the gateway of an open order where it is not among these.</param>
    public PurchaseHandler(IEnumerable<PaymentConfigurationModel> gateways, Func<PaymentMethods, PaymentConfigurationModel?>? former = null)
    {
        controller = new(run);
        orders = new(run, method => controller.GatewayOf(method, former));
        foreach (var gateway in gateways) controller.Add(gateway);
    }

    public PaymentMethods? ActiveMethod => controller.Active?.Method;
    public bool IsPurchasing { get; private set; }

    /// <summary>The last purchase was not begun: an earlier one of the same thing may still turn out to be paid.</summary>
    public bool WasHeldBack { get; private set; }

    /// <summary>The last purchase was not paid, but its page may still lie open in the browser.</summary>
    public bool IsStillPayable { get; private set; }

    public bool IsBusy => IsPurchasing || orders.IsAtWork;

    /// <summary><see cref="IsInitialized"/> without its line in the log: for labels.</summary>
    public bool IsReady => controller.Active?.IsInitialized == true;

    /// <summary>Orders that were settled after their screen had given up. Who shows one takes it out.</summary>
    public List<Sale> LateSales => orders.Late;

    public bool IsInitialized()
    {
        if (controller.Active == null) run.Note("error: No Payment is Initialized Yet");
        return IsReady;
    }

    /// <summary>Exactly one of the two is told, once. A second purchase while one runs is refused.</summary>
    public void Purchase(PurchaseModel model, Action<Sale>? onSuccess, Action<PurchaseError>? onFailed)
    {
        if (IsPurchasing) onFailed?.Invoke(PurchaseError.PurchaseFailed);
        else if (!IsInitialized()) onFailed?.Invoke(PurchaseError.DontSupportPurchasing);
        else run.Watch(Sell(model, onSuccess, onFailed), "a purchase");
    }

    async Task Sell(PurchaseModel model, Action<Sale>? onSuccess, Action<PurchaseError>? onFailed)
    {
        IsPurchasing = true;
        var purchase = new PurchaseRun(run, controller, orders, model);
        var sale = await purchase.Go();
        (IsPurchasing, WasHeldBack, IsStillPayable) = (false, purchase.IsHeldBack, purchase.IsStillPayable);
        if (sale == null) onFailed?.Invoke(purchase.Error);
        else if (onSuccess == null) LateSales.Add(sale);
        else onSuccess(sale);
    }

    public void TakeUpOpenOrders() => orders.TakeUpAll();

    public void Query(IReadOnlyList<string> productIds)
    {
        if (IsInitialized()) run.Watch(controller.Query(productIds), "asking for products");
    }

    /// <summary>Null where the active store was never asked for it, or doesn't know it.</summary>
    public ProductInfo? GetProductInfo(string productId)
    {
        var product = controller.GetProductInfo(productId);
        if (product == null) run.Note($"Dont Have ProductInfo for sku: {productId}");
        return product;
    }

    /// <summary>The same without the line in the log: for labels.</summary>
    internal ProductInfo? Known(string productId) => controller.GetProductInfo(productId);

    public void Dispose() => controller.UnRegisterListeners();
}
