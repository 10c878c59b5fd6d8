using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>Acts for the shop, for payments, and for the packs that the game offers when the player has lost.</summary>
static class ShopActs
{
    /// <summary>The first page of the shop. Tap "more" to see all items, or the SKU of an item to buy it.</summary>
    [Act("shop")]
    static void FirstPage(Run run)
    {
        Acts.OpenMap(run);
        ShopBundlePopup.ShowWithChecked(onFinished: null, PurchasePageName.MetaShopIcon);
    }

    [Act("shop-all")]
    static void AllItems(Run run)
    {
        FirstPage(run);
        ((ShopBundlePopup)MainContainer.PopupManager.Top!).MoreButton();
    }

    /// <summary>Opens the shop with all items and scrolls it down and up without end. The benchmark measures this.</summary>
    public static void ScrollAllItems(Run run)
    {
        MainContainer.PopupManager.RemoveAllDialogs();
        var shop = MainContainer.PopupManager.ShowDialog<ShopBundlePopup>(ShopBundlePopup.Path);
        shop.MoreButton();  // shows all items, as if the player had tapped "more"
        run.Play(2);
        var shelves = shop.Object.FindBelow<ScrollBox>()!;
        shop.Object.Animate(from: 0, to: shelves.MaxPosition, seconds: 1, position => shelves.ScrollTo((float)position))
            .With(Ease.Linear).Loop(-1, yoyo: true);
    }

    /// <summary>The shop in its first version, which is a list of coin packs.</summary>
    [Act("coin-list")]
    static void CoinList(Run run)
    {
        GameConfigRepository.SaveShopVersion(1);
        FirstPage(run);
    }

    /// <summary>The dialog in which the player chooses how to pay. <c>--older</c>: its older form.</summary>
    [Act("payment-choice", Samples = ["", "--older"])]
    static void Choice(Run run, Options options)
    {
        Acts.OpenMap(run);
        MainContainer.PopupManager.ShowDialog<BasePopup>(options.Has("older") ? SelectPaymentPopup.Path : MarketPaymentSelect.Path);
    }

    [Act("pay-in-browser")]
    static void InBrowser(Run run) => BuyBundleThrough(run, PaymentBuilders.ZarinPal());

    [Act("pay-bazaar")]
    static void Bazaar(Run run) => BuyBundleThrough(run, PaymentBuilders.CafeBazaarBilling());

    /// <summary>
    /// The player tries to buy an item again, while the game can't find out whether the player has paid for the first try.
    /// </summary>
    [Act("payment-in-doubt")]
    static void InDoubt(Run run)
    {
        // The first try fails. Because the store can't be asked about it, its order stays open, and the second try is refused.
        var switches = run.Get<StoreSwitches>();
        switches.CannotAskAboutOrders = true;
        switches[StoreStep.Purchase] = StoreTrouble.Refuses;
        BuyBundleThrough(run, PaymentBuilders.Hillapay());
        run.Play(1);
        MainContainer.PopupManager.Top!.CloseSelf();
        run.Play(1);
        BuyBundle();
    }

    static void BuyBundleThrough(Run run, PaymentConfigurationModel gateway)
    {
        MainContainer.PurchaseHandler?.Dispose();
        MainContainer.PurchaseHandler = new([gateway]);
        FirstPage(run);
        BuyBundle();
    }

    static void BuyBundle() => Checkout.Buy(Catalogue.BuiltInProducts()[0].ToPurchase());

    /// <summary>The player buys a bundle through the older market: pays in a simulated browser, and receives the bundle.</summary>
    [Act("older-market", OpensDialog = false)]
    static void OlderMarket(Run run)
    {
        Acts.OpenMap(run);
        var market = new ZarinpalMarket(run);
        var bundle = Catalogue.BuiltInProducts()[0];
        market.OnPurchaseSuccess += purchase =>
        {
            var delivery = market.Consume(new(purchase.Sku, ManualConsume: true));  // also gives the player the bundle
            run.Watch(delivery, "the older market");
        };
        market.Purchase(new(bundle.MarketSku, bundle.price, ModelV2: bundle));
        Browser.Answer(run.World(), run.Get<Device>().LastOpenedAddress!, pays: true);
    }

    /// <summary>
    /// The player has run out of moves for the <c>--turn</c>th time in this level and has too few coins (<c>--coins 100</c>) to continue,
    /// so the game offers packs.
    /// </summary>
    [Act("lose-packages", Samples = ["", "--turn 2 --coins 626", "--turn 5"])]
    static void Packages(Run run, Options options)
    {
        // The game only offers packs that a server has sent, and only if the server has switched the offer on.
        ABTestRepository.ShopItemsV2.Save(StoredJson.Write(Catalogue.BuiltInProducts()));
        ABTestRepository.QuickShopActivision.Set(1);
        Acts.Play("lost", run, options);
        MainContainer.MetaInventory.CurrentCoin = options.Int("coins", 100);
    }
}
