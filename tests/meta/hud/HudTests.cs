using Wemble.AdsAnalytics;
using Wemble.Gifts;
using Wemble.Meta;
using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Tests.Meta;

public class HudTests
{
    static bool Has(string name) =>
        MetaContainer.MetaHudPanel!.Object.FindAllBelow<PartLayout>()
            .Any(layout => layout.Object.Name == name && layout.Object.ActiveInTree);

    [Fact]
    public void MissingFeaturesHaveNoButton()
    {
        using var map = new MapScene(() => MapScene.Inventory.LastLevel = 50);
        Assert.True(Has("play"));
        Assert.DoesNotContain((string[])["other-games", "subscription"], Has);
    }

    [Fact]
    public void CoinCounterOpensTheShop()
    {
        using var map = new MapScene();
        map.Hand.Tap("coins");
        map.Run.Play(.5);
        Assert.IsType<ShopBundlePopup>(MapScene.Popups.Top);
        Assert.Equal(("CoinTap", "Shop Visit"), (AnalyticsPref.GetLastTrigger(), AnalyticsPref.GetLastLocation()));
    }

    [Theory]
    [InlineData(5, 1, true)]
    [InlineData(5, 0, false)]
    [InlineData(30, 1, false)]
    public void CoinCounterIsMarkedWhileASubscriptionHasARewardForToday(int boughtDaysAgo, int claimedDaysAgo, bool isMarked)
    {
        using var map = new MapScene(() =>
        {
            var prefs = Run.Current.Get<Prefs>();
            var now = Run.Current.Clock.Now.DateTime;
            prefs.Set("subscription_card_active", 1);
            prefs.Set("subscription_card_activate", $"{now.AddDays(-boughtDaysAgo).Ticks}");
            prefs.Set("subscription_card_last_use", $"{now.AddDays(-claimedDaysAgo).Ticks}");
        });
        Assert.Equal(isMarked, Has("subscription"));
    }

    [Fact]
    public void TaskButtonPulsesWhenATaskIsNew()
    {
        using var map = new MapScene();
        var button = map.Run.Root.FindBelow<TaskButton>()!;
        Assert.Equal(1, button.Inside.Scale.X);
        map.Run.Get<MetaDataRepository>().HasTaskManagerNotif = true;
        map.Run.Play(1);
        Assert.Equal(1.1, button.Inside.Scale.X, .01);
        map.Hand.Tap("task");
        Assert.IsType<TaskInboxPopup>(MapScene.Popups.Top);
    }

    [Theory]
    [InlineData(20, false)]
    [InlineData(21, true)]
    public void AnExtraHeartIsOfferedAboveItsLevelUntilThePageWasVisited(int reached, bool isOffered)
    {
        using var map = new MapScene(() =>
        {
            (InstaHeartConfig.Current.IsActive, InstaHeartConfig.Current.StartLevel, MapScene.Inventory.LastLevel) = (true, 20, reached);
        });
        Assert.Equal(isOffered, map.Hand.TryTap("extra-heart"));
        InstaHeartPref.VisitedInstaOnce = true;
        MapScene.Popups.Top?.CloseSelf();
        map.Run.Play(1);
        Assert.False(Has("extra-heart"));
        map.Open();
        Assert.False(Has("extra-heart"));
    }

    [Fact]
    public void OtherGamesOpenTheirPages()
    {
        using var map =
            new MapScene(() => OtherGamesDataRepository.Current.OtherGamesInfos = [new("frog", "Frogs", "https://frogs.example/"),
            new("egg", "Eggs", "https://eggs.example/")]);
        map.Hand.Tap("other-games");
        map.Run.Play(.5);
        map.Hand.Tap("Eggs");
        Assert.Equal("https://eggs.example/", map.Run.Get<Device>().LastOpenedAddress);
    }

    [Fact]
    public void EventOfReturningButtonsIsRaisedOncePerReturn()
    {
        using var map = new MapScene();
        int told = 0;
        MetaContainer.MetaHudPanel!.OnShowAnimationFinished += () => told++;
        foreach (bool opens in (bool[])[true, true, false, false, true])
        {
            if (opens) MapScene.Popups.ShowDialog<ComingSoonPopup>(ComingSoonPopup.Path);
            else MapScene.Popups.RemoveLastDialog();
            map.Run.Play(.5);
        }
        Assert.Equal(1, told);
    }
}
