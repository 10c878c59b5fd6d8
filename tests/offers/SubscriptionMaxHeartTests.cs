using Wemble.Tests.Meta;

namespace Wemble.Tests.Offers;

public class SubscriptionMaxHeartTests
{
    [Theory]
    [InlineData(1, "2026-03-01 23:00", "2026-03-30 23:59", 6)]
    [InlineData(1, "2026-03-01 23:00", "2026-03-31 00:00", 5)]  // thirty days from the beginning of the first
    [InlineData(0, "2026-03-01 23:00", "2026-03-02 00:00", 5)]
    [InlineData(1, null, "2026-03-02 00:00", 5)]
    public void TheCardBringsRoomForAnotherHeart(int active, string? start, string now, int max)
    {
        using var map = new MapScene(() =>
        {
            var run = Run.Current;
            run.Clock.Shift(DateTime.Parse(now, System.Globalization.CultureInfo.InvariantCulture) - run.Clock.Now.DateTime);
            var prefs = run.Get<Prefs>();
            prefs.Set("subscription_card_active", active);
            prefs.Set("subscription_card_last_use", $"{run.Clock.Now.DateTime.Ticks}");
            prefs.Set("subscription_card_activate", start == null ? "-1" : $"{DateTime.Parse(start, System.Globalization.CultureInfo.InvariantCulture).Ticks}");
        });
        Assert.Equal(max, MapScene.Inventory.GetMaxHeart());
    }

    [Fact]
    public void HeartsComeDownWithTheMaximumWhenTheMapStarts()
    {
        using var map = new MapScene(() =>
        {
            MapScene.Inventory.SetMaxHeart(8);
            MapScene.Inventory.Heart = 7;
        });
        Assert.Equal((5, 5), (MapScene.Inventory.GetMaxHeart(), MapScene.Inventory.Heart));
    }
}
