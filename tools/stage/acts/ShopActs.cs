using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Stage;

static class ShopActs
{
    /// <summary>The first page; tap "more" for all items, a sku for its sheet.</summary>
    [Act("shop")]
    static void Stall(Run run)
    {
        Acts.OpenMap(run);
        ShopBundlePopup.ShowWithChecked(null, PurchasePageName.MetaShopIcon);
    }

    [Act("shop-all")]
    static void AllItems(Run run)
    {
        Stall(run);
        ((ShopBundlePopup)MainContainer.PopupManager.Top!).MoreButton();
    }

    public static void ScrollAllItems(Run run)
    {
        MainContainer.PopupManager.RemoveAllDialogs();
        var shop = MainContainer.PopupManager.ShowDialog<ShopBundlePopup>(ShopBundlePopup.Path);
        shop.MoreButton();
        run.Play(2);
        var shelves = shop.Object.FindBelow<ScrollBox>()!;
        shop.Object.Value(0, shelves.MaxPosition, 1, place => shelves.ScrollTo((float)place)).With(Ease.Linear).Loop(-1, yoyo: true);
    }

    [Act("coin-list")]
    static void CoinList(Run run)
    {
        GameConfigRepository.SaveShopVersion(1);
        Stall(run);
    }

    /// <summary>With <c>--older</c> its older form.</summary>
    [Act("payment-choice", Samples = ["", "--older"])]
    static void Choice(Run run, Options options)
    {
        Acts.OpenMap(run);
        MainContainer.PopupManager.ShowDialog<BasePopup>(options.Has("older") ? SelectPaymentPopup.Path : MarketPaymentSelect.Path);
    }

    [Act("pay-in-browser")]
    static void InBrowser(Run run) => BuyThrough(run, PaymentBuilders.ZarinPal());

    [Act("pay-bazaar")]
    static void Bazaar(Run run) => BuyThrough(run, PaymentBuilders.CafeBazaarBilling());

    /// <summary>The second try, while nobody knows whether the first was paid.</summary>
    [Act("payment-in-doubt")]
    static void InDoubt(Run run)
    {
        var switches = run.Get<StoreSwitches>();
        (switches.CannotAskAboutOrders, switches[StoreStep.Purchase]) = (true, StoreTrouble.Refuses);
        BuyThrough(run, PaymentBuilders.Hillapay());
        run.Play(1);
        MainContainer.PopupManager.Top!.CloseSelf();
        run.Play(1);
        Checkout.Buy(Catalogue.BuiltInProducts()[0].ToPurchase());
    }

    static void BuyThrough(Run run, PaymentConfigurationModel gateway)
    {
        MainContainer.PurchaseHandler?.Dispose();
        MainContainer.PurchaseHandler = new([gateway]);
        Stall(run);
        Checkout.Buy(Catalogue.BuiltInProducts()[0].ToPurchase());
    }

    /// <summary>The older market buys a bundle in a simulated browser, and credits it.</summary>
    [Act("older-market", OpensDialog = false)]
    static void OlderMarket(Run run)
    {
        Acts.OpenMap(run);
        var (market, bundle) = (new ZarinpalMarket(run), Catalogue.BuiltInProducts()[0]);
        market.OnPurchaseSuccess += paid => run.Watch(market.Consume(new(paid.Sku, ManualConsume: true)), "the older market");
        market.Purchase(new(bundle.MarketSku, bundle.price, ModelV2: bundle));
        Browser.Answer(run.World(), run.Get<Device>().Opened!, pays: true);
    }

    /// <summary>Out of moves with <c>--coins 100</c>, for the <c>--turn</c>th time, and the packs that the local server sends at the start.</summary>
    [Act("lose-packages", Samples = ["", "--turn 2 --coins 626", "--turn 5"])]
    static void Packages(Run run, Options options)
    {
        ABTestRepository.ShopItemsV2.Save(StoredJson.Write(Catalogue.BuiltInProducts()));
        ABTestRepository.QuickShopActivision.Set(1);
        Acts.Play("lost", run, options);
        MainContainer.MetaInventory.CurrentCoin = options.Int("coins", 100);
    }
}
