using Wemble.Shop;
using Wemble.Stage;
using Wemble.Tests.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Shop;

public sealed class ShopTests : IDisposable
{
    readonly MapScene map = new();
    readonly Wemble.LocalServices.World world;

    public ShopTests() => world = map.Run.WithServer();

    public void Dispose() => map.Dispose();

    static BasePopup? Top => MapScene.Popups.Top;
    static string[] Skus => [.. Top!.Object.FindAllBelow<ShopItem_V2>().Select(card => card.GetModel().MarketSku)];

    void OpenShop()
    {
        ShopBundlePopup.ShowWithChecked(null, PurchasePageName.MetaShopIcon);
        map.Run.Play(1.2);
    }

    void Tap(params string[] names)
    {
        foreach (string name in names)
        {
            map.Hand.Tap(name);
            map.Run.Play(.8);
        }
    }

    object? RevenueOf(string token) => map.Run.Get<EventJournal>().Events.Single(report => report.Name == token)["revenue"];

    void TakeTheGift()
    {
        Assert.IsType<GiftUnpackerPopup>(Top);
        for (int i = 0; i < 60 && Top is GiftUnpackerPopup; i++)
        {
            map.Run.Play(.4);
            map.Hand.TryTap("go on");
        }
    }

    [Theory]
    [InlineData(0, 0, "bundle_1 bundle_2 coins_1 coins_2 coins_3")]
    [InlineData(3, 0, "bundle_2 bundle_1 coins_2 coins_3 coins_4")]
    [InlineData(8, 1, "bundle_1 coins_1 coins_2 coins_3")]
    [InlineData(0, 3, "coins_1 coins_2 coins_3")]
    public void FirstPageDependsOnTheTierAndLeavesRoomForFeatures(int tier, int cards, string shown)
    {
        SODatabase.SetUserValue(tier);
        for (int i = 0; i < cards; i++) map.Run.Get<ShopSockets>().Cards.Add(FeaturesType.Shop, () => Parts.Space());
        OpenShop();
        Assert.Equal(shown, string.Join(' ', Skus));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void BundleIsGivenInOneGiftHoweverItsMessageIsClosed(bool byKey)
    {
        var stock = MapScene.Inventory;
        var before = (stock.CurrentCoin, stock.Rocket, stock.Bomb, stock.Disco);
        OpenShop();
        var place = map.Hand.PlaceOf("bundle_1");
        map.Hand.TapAt(place);
        map.Hand.TapAt(place);
        map.Run.Play(.8);
        Tap("pay");
        Assert.Equal(60, MainContainer.OwedRewards.AmountLeft(RewardType.InfiniteHeart));
        map.Hand.Key(byKey ? EditKey.Back : EditKey.Enter);
        map.Run.Play(.5);
        TakeTheGift();
        Assert.IsType<ShopBundlePopup>(Top);
        Assert.Equal((before.CurrentCoin + Amounts.Product("bundle_1").Goods.Coins(), before.Rocket + 1, before.Bomb + 1, before.Disco + 1),
            (stock.CurrentCoin, stock.Rocket, stock.Bomb, stock.Disco));
        Assert.Equal(Amounts.Product("bundle_1").price / 10_000f, RevenueOf("bundle_1-first"));
        Assert.Equal((Amounts.Product("bundle_1").itemNumber, true, 1), (SODatabase.GetUserValue(), SODatabase.IsPlayerConverted(),
            world.ReceivedRequests.Count(request => request.Path.EndsWith("/pay", StringComparison.Ordinal))));
    }

    [Fact]
    public void CancelsChangeNothingButAfterTwoRefusalsTheBrowserIsUsed()
    {
        OpenShop();
        string ok = LocalizationTerms.General.Utils.Ok;
        Tap("coins_1", "cancel", ok, "coins_1", "cancel", ok);
        map.Run.Get<StoreSwitches>()[StoreStep.Purchase] = StoreTrouble.Refuses;
        Tap("coins_1", ok, "coins_1", ok, "coins_1");
        Assert.IsType<BrowserWaitPopup>(Top);
        Browser.Answer(world, map.Run.Get<Device>().LastOpenedAddress!, pays: true);
        map.Run.Play(.8);
        Tap(ok);
        Assert.Equal(Amounts.Product("coins_1").Goods.Coins(), MainContainer.OwedRewards.AmountLeft(RewardType.Coin));
        TakeTheGift();
    }

    /// <summary>
    /// The player comes back to the game without paying, so the game says that the purchase failed. Then the player pays on the page that
    /// is still open.
    /// </summary>
    /// <param name="taps">How many dialogs the player closes before paying: the failure message, and then the shop.</param>
    [Theory]
    [InlineData(0, false)]
    [InlineData(1, false)]
    [InlineData(2, false)]
    [InlineData(2, true)]
    public void LatePaymentInTheBrowserIsConfirmedOnAnyScreen(int taps, bool opensShopAnew)
    {
        MainContainer.PurchaseHandler!.Dispose();
        MainContainer.PurchaseHandler = new([PaymentBuilders.ZarinPal()]);
        int before = MapScene.Inventory.CurrentCoin;
        OpenShop();
        Tap("coins_1");
        map.Run.TellFocused(true);
        map.Run.Play(2);
        Assert.True(map.Hand.Sees(LocalizationTerms.Shop.Waiting.StillPayable));
        Tap([.. new[] { LocalizationTerms.General.Utils.Ok, "close" }.Take(taps)]);
        if (opensShopAnew) OpenShop();
        Browser.Answer(world, map.Run.Get<Device>().LastOpenedAddress!, pays: true);
        map.Run.Play(.8);
        Assert.True(map.Hand.Sees(LocalizationTerms.General.Purchase.Success));
        Tap(LocalizationTerms.General.Utils.Ok);
        TakeTheGift();
        Assert.Equal(taps < 2 || opensShopAnew, Top is ShopBundlePopup);
        Assert.Equal((before + Amounts.Product("coins_1").Goods.Coins(), 0),
            (MapScene.Inventory.CurrentCoin, map.Run.Get<OrderJournal>().OpenOrders.Count));
    }

    /// <summary>The shop opens over a scene without animations, because those of the town would allocate memory too.</summary>
    [Fact]
    public void IdleShopAllocatesAlmostNoMemory()
    {
        map.Run.Scenes.Open("gallery");
        map.Run.Play(1);
        OpenShop();
        Tap("more");
        map.Run.Play(2);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 120; i++) map.Run.Step();
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 2000);
    }

    [Fact]
    public void UnreadableListOfProductsShowsAnEmptyShopWithAMessage()
    {
        ABTestRepository.ShopItemsV2.Save("[{");
        OpenShop();
        Assert.Empty(Skus);
        Assert.True(map.Hand.Sees(LocalizationTerms.Shop.Empty));
    }

    [Fact]
    public void OlderListOfProductsCreditsTheGoodsAtOnce()
    {
        GameConfigRepository.SaveShopVersion(1);
        int before = MapScene.Inventory.CurrentCoin;
        OpenShop();
        Assert.Equal(4, Top!.Object.FindAllBelow<ColumnBox>().Count(part => part.Object.Name == "hearts"));
        Tap("pack_3", "pay");
        var pack = map.Run.Get<Assets>()
            .Load<List<ShopItemModel>>("data/CoinShop/ShopItemModel")!.Single(pack => pack.MarketSku == "pack_3");
        Assert.Equal((before + pack.coinCount, true), (MapScene.Inventory.CurrentCoin, MapScene.Inventory.HeartInfinitActive));
        Assert.Equal((float)pack.price, RevenueOf("pack_3-first"));
    }
}
