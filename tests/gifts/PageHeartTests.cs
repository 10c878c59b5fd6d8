using Wemble.Gifts;
using Wemble.Stage;
using Wemble.Tests.Meta;

namespace Wemble.Tests.Gifts;

public class PageHeartTests
{
    [Fact]
    public void PageThatCannotBeReachedGivesNoHeart()
    {
        using var map = new MapScene(() => (MapScene.Inventory.LastLevel, Wemble.Foundation.ServerAddresses.Current.Server) = (17,
            "https://far.example"));
        map.Run.Get<Device>().IsOnline = false;
        map.Hand.Tap("extra-heart");
        map.Run.Play(1);
        map.Hand.Tap("visit");
        Assert.IsType<Wemble.Ui.PurchaseFeedback>(MapScene.Popups.Top);
        Assert.Equal((5, false), (MapScene.Inventory.GetMaxHeart(), InstaHeartPref.VisitedInstaOnce));
    }

    [Theory]
    [InlineData(5, 6)]
    [InlineData(2, 3)]
    public void VisitingThePageGivesASixthHeartPermanently(int before, int after)
    {
        using var folder = new TempFolder();
        using (var map = new MapScene(() => (MapScene.Inventory.LastLevel, MapScene.Inventory.Heart) = (17, before), folder))
        {
            map.Run.WithServer();
            map.Run.Get<Device>().IsOnline = false;
            map.Hand.Tap("extra-heart");
            map.Run.Play(1);
            string garden = GardenStamp.Id;
            map.Hand.Tap("visit");
            map.Hand.Tap("visit");
            Assert.NotEqual(garden, GardenStamp.Id);  // without a new id, an older cloud save would take the heart away
            Assert.Equal((after, 6), (MapScene.Inventory.Heart, MapScene.Inventory.GetMaxHeart()));
            Assert.EndsWith("/pages/town?lang=fa", map.Run.Get<Device>().LastOpenedAddress);
            map.Run.Play(1);
        }
        using (var map = new MapScene(data: folder))
        {
            Assert.Equal((after, 6), (MapScene.Inventory.Heart, MapScene.Inventory.GetMaxHeart()));
            Assert.False(map.Hand.TryTap("extra-heart"));
        }
    }
}
