namespace Wemble.Shop;

/// <summary>
/// Creates the run's <see cref="PurchaseHandler"/>. At the start of the run, and whenever the player comes back to the game, it resumes the
/// open orders: the player may have paid for them in the meantime. If the screen that sold the goods is still open, it shows the success.
/// </summary>
sealed class IAPDeterminerContainer : Component
{
    DeepLinkUtility DeepLinks => Run.Get<DeepLinkUtility>();

    public static void Create(Run run) => run.Scenes.KeepAcrossScenes(run.Root.Make("payments", o => o.Add(new IAPDeterminerContainer())));

    protected override void Created()
    {
        MainContainer.PurchaseHandler = new IAPDeterminerController().GetActivePurchaseHandler();
        DeepLinks.onDeepLinkRecived += OnDeepLink;
    }

    protected override void Destroyed() => DeepLinks.onDeepLinkRecived -= OnDeepLink;

    protected override void Started() => ResumeOpenOrders();

    protected override void Frame()
    {
        var unseenSales = MainContainer.PurchaseHandler?.UnseenSales;
        if (unseenSales is { Count: > 0 }) Run.Get<FailedPurchases>().ShowOneUnseenSale(unseenSales);
        else Run.Get<OrderJournal>().ForgetSeenProducts();  // no sale is waiting to be shown
    }

    protected override void Focused(bool hasFocus)
    {
        DeepLinks.OnFocusChanged(hasFocus);
        if (hasFocus) ResumeOpenOrders();
    }

    /// <summary>The link leads the player back from the payment page in the browser.</summary>
    void OnDeepLink(string link) => ResumeOpenOrders();

    public static void ResumeOpenOrders() => MainContainer.PurchaseHandler?.ResumeOpenOrders();
}
