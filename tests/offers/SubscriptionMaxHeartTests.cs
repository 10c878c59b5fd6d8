using Wemble.Tests.Meta;

namespace Wemble.Tests.Offers;

public class SubscriptionMaxHeartTests
{
    [Theory]
    [InlineData(1, "2026-03-30 09:00", "2026-03-30 23:59", 6)]
    [InlineData(1, "2026-03-30 09:00", "2026-03-31 00:00", 5)]
    [InlineData(0, "2026-03-30 09:00", "2026-03-30 23:59", 5)]
    [InlineData(1, null, "2026-03-30 23:59", 5)]
    public void ClaimRaisesTheMaximumOfHeartsUntilMidnight(int active, string? claimed, string now, int max)
    {
        static DateTime TimeOf(string text) => DateTime.Parse(text, System.Globalization.CultureInfo.InvariantCulture);
        using var map = new MapScene(() =>
        {
            var run = Run.Current;
            run.Clock.Shift(TimeOf(now) - run.Clock.Now.DateTime);
            var prefs = run.Get<Prefs>();
            prefs.Set("subscription_card_active", active);
            prefs.Set("subscription_card_activate", $"{TimeOf("2026-03-01 23:00").Ticks}");
            prefs.Set("subscription_card_last_use", claimed == null ? "-1" : $"{TimeOf(claimed).Ticks}");
        });
        Assert.Equal(max, MapScene.Inventory.GetMaxHeart());
    }

    [Fact]
    public void HeartsAreReducedToTheMaximumWhenTheMapOpens()
    {
        using var map = new MapScene(() =>
        {
            MapScene.Inventory.SetMaxHeart(8);
            MapScene.Inventory.Heart = 7;
        });
        Assert.Equal((5, 5), (MapScene.Inventory.GetMaxHeart(), MapScene.Inventory.Heart));
    }
}
