using System.Globalization;
using Wemble.AdsAnalytics;
using Wemble.Shop;
using Wemble.Tests.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Shop;

public class HeartPopupTests
{
    static HeartPopup Open(MapScene map, int hearts, int coins, bool fromLevelStart = false)
    {
        map.Run.Get<Localization>().Language = Localization.WembleEnglish;
        MapScene.Inventory.Heart = hearts;
        MapScene.Inventory.CurrentCoin = coins;
        var popup = MapScene.Popups.ShowDialog<HeartPopup>(HeartPopup.Path);
        popup.IsFromLevelStart = fromLevelStart;
        map.Run.Play(.5);
        return popup;
    }

    [Theory]
    [InlineData(false, "LifePopup", "Default")]
    [InlineData(true, "MidLevel", "Core")]
    public void RefillCostsItsPriceAndFillsTheHearts(bool fromLevelStart, string type, string id)
    {
        using var map = new MapScene();
        Open(map, hearts: 2, coins: 1000, fromLevelStart);
        Assert.True(map.Hand.Sees("+3"));
        map.Hand.Tap("refill");
        map.Run.Step();
        Assert.Equal((5, 100), (MapScene.Inventory.Heart, MapScene.Inventory.CurrentCoin));
        Assert.True(map.Hand.Sees("Your hearts are full!"));
        Assert.Contains(new ResourceEvent(true, "heart", 3, type, id), map.Run.Get<ResourceJournal>().Events);
    }

    [Fact]
    public void CoinCounterShowsThePaymentStepByStep()
    {
        using var map = new MapScene();
        Open(map, hearts: 2, coins: 990);
        var purse = map.Run.Root.FindBelow<CoinBalance>()!.Object.FindBelow<Label>()!;
        Assert.Equal("990", purse.Text);
        map.Hand.Tap("refill");
        map.Run.Play(.1);
        Assert.InRange(int.Parse(purse.Text, CultureInfo.InvariantCulture), 91, 989);
        map.Run.Play(1.5);
        Assert.Equal("90", purse.Text);
    }

    [Fact]
    public void WithoutEnoughCoinsTheShopOpens()
    {
        using var map = new MapScene();
        Open(map, hearts: 0, coins: 899);
        map.Hand.Tap("refill");
        Assert.IsType<ShopBundlePopup>(MapScene.Popups.Top);
        Assert.Equal((0, 899), (MapScene.Inventory.Heart, MapScene.Inventory.CurrentCoin));
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void VideoGivesAHeartOnlyToPlayersWithoutHearts(int hearts, bool isOffered)
    {
        using var map = new MapScene();
        map.Run.OfferVideos();
        Open(map, hearts, coins: 0);
        string garden = GardenStamp.Id;
        if (isOffered) map.Hand.Tap("watch");
        map.Run.Step();
        Assert.Throws<InvalidOperationException>(() => map.Hand.Tap("watch"));
        Assert.Equal((1, isOffered ? 1 : 0), (MapScene.Inventory.Heart, AnalyticsPref.VideoHeartCount));
        Assert.Equal(isOffered, garden != GardenStamp.Id);  // the stamp must change, or the cloud save would leave the heart out
    }

    [Fact]
    public void NoVideoIsOfferedWhileHeartsAreEndless()
    {
        using var map = new MapScene();
        map.Run.OfferVideos();
        MapScene.Inventory.AddInfinityTime(30);
        MapScene.Inventory.Heart = 0;
        Assert.False(new HeartAdvController().CanShowAd());
    }

    [Theory]
    [InlineData(false, false, false)]
    [InlineData(true, false, true)]
    [InlineData(true, true, false)]
    public void ActivePassAdvertisesItsHeartsUntilItIsBought(bool isRunning, bool isBought, bool isTold)
    {
        using var map = new MapScene();
        (MainContainer.SeasonPassContainer.IsCurrentlyActivated, MainContainer.SeasonPassContainer.IsPremiumPurchased) =
            (isRunning, isBought);
        Open(map, hearts: 2, coins: 0);
        Assert.Equal(isTold, map.Hand.Sees(LocalizationTerms.Core.Popup.LevelLose.SeasonHearts));
    }

    [Fact]
    public void InfiniteHeartsOfferNoRefill()
    {
        using var map = new MapScene();
        Open(map, hearts: 1, coins: 5000);
        MapScene.Inventory.AddInfinityTime(90);
        map.Run.Step();
        Assert.True(map.Hand.Sees("01:2"));
        Assert.Throws<InvalidOperationException>(() => map.Hand.Tap("refill"));
    }
}
