namespace Wemble.Shop;

/// <summary>Builds the run's facade, and has the open orders taken up at the start and whenever the player comes back.</summary>
sealed class IAPDeterminerContainer : Component
{
    DeepLinkUtility Returns => Run.Get<DeepLinkUtility>();

    public static void Wake(Run run) => run.Scenes.KeepAcrossScenes(run.Root.Make("payments", o => o.Add(new IAPDeterminerContainer())));

    protected override void Created()
    {
        MainContainer.PurchaseHandler = new IAPDeterminerController().GetActivePurchaseHandler();
        Returns.onDeepLinkRecived += CameBack;
    }

    protected override void Destroyed() => Returns.onDeepLinkRecived -= CameBack;

    protected override void Started() => TakeUpOpenOrders();

    protected override void Frame()
    {
        if (MainContainer.PurchaseHandler is { LateSales: { Count: > 0 } late }) Run.Get<SecondNews>().Tell(late);
        else Run.Get<OrderJournal>().ForgetTold();
    }

    protected override void Focused(bool now)
    {
        Returns.TellFocused(now);
        if (now) TakeUpOpenOrders();
    }

    void CameBack(string link) => TakeUpOpenOrders();

    public static void TakeUpOpenOrders() => MainContainer.PurchaseHandler?.TakeUpOpenOrders();
}
