using Wemble.Gifts;
using Wemble.Tests.Meta;

namespace Wemble.Tests.Gifts;

public class WelcomeBackTests
{
    static int RewardCoins => WelcomeBackRewardConfig.Current.Rewards.Coins();

    [Theory]
    [InlineData(1, 2.9, false)]
    [InlineData(1, 3, true)]
    [InlineData(1, -4, false)]
    [InlineData(2, 6.9, false)]
    [InlineData(2, 7, true)]
    [InlineData(4, 13, false)]
    [InlineData(4, 14, true)]
    public void EachWelcomeBackRewardNeedsALongerAbsence(int number, double days, bool comes)
    {
        using var map = new MapScene(() =>
            (WelcomeBackRewardData.RewardNumber, WelcomeBackRewardData.LastLogOutTime) = (number, Run.Current.Clock.Utc.AddDays(-days)));
        Assert.Equal(comes, MapScene.Popups.Top is WelcomeBackPopup);
        Assert.Equal(comes ? RewardCoins : 0, MainContainer.OwedRewards.AmountLeft(RewardType.Coin));
    }

    [Fact]
    public void WelcomeBackRewardComesOncePerRunAndTheDailyRewardAfterIt()
    {
        using var map = new MapScene(() =>
            WelcomeBackRewardData.LastLogOutTime = DailyRewardData.LastClaimTime = Run.Current.Clock.Utc.AddDays(-3));
        int coins = MapScene.Inventory.CurrentCoin;
        string garden = GardenStamp.Id;
        for (int i = 0; i < 30; i++)
        {
            map.Hand.TryTap("go on");
            map.Run.Play(.4);
        }
        Assert.Null(MapScene.Popups.Top);
        // The id of the garden stays, because a visit alone doesn't count as playing.
        Assert.Equal((coins + RewardCoins, garden), (MapScene.Inventory.CurrentCoin, GardenStamp.Id));
        map.Run.Clock.Shift(TimeSpan.FromDays(20));
        map.Open();
        Assert.IsType<DailyRewardPopup>(MapScene.Popups.Top);
    }
}
