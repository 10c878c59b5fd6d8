using Wemble.Gifts;
using Wemble.Inventory;
using Wemble.Meta;
using Wemble.Tests.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Gifts;

public class DailyRewardTests
{
    static bool IsGreetingRequested()
    {
        MetaPopupWrapper.RemoveRequestedPopup("DailyReward");
        DailyRewardController.CheckDailyReward();
        return MetaPopupWrapperPrefs.GetPopupList().Contains("DailyReward");
    }

    [Fact]
    public void DailyRewardIsDueOnceACalendarDayFromLevelTwelveOn()
    {
        using var map = new MapScene(() => (DailyRewardData.Active, MapScene.Inventory.LastLevel) = (false, 11));
        var clock = map.Run.Clock;
        clock.Shift(TimeUtil.StartOfDay(clock.Now).AddMinutes(24 * 60 - 1) - clock.Now);
        Assert.False(IsGreetingRequested());
        MapScene.Inventory.LastLevel = 12;
        Assert.True(IsGreetingRequested());
        Assert.Equal(7, map.Run.Get<Notices>().Waiting.Count(notice => notice.At.TimeOfDay == TimeSpan.FromHours(20)));
        (TimeSpan Later, bool IsDue)[] checks =
        [
            (TimeSpan.FromMinutes(1), false), (TimeSpan.FromTicks(1), true), (TimeSpan.FromDays(10), true), (TimeSpan.FromHours(1), false),
            (TimeSpan.FromDays(-5), false), (TimeSpan.FromDays(5), false), (TimeSpan.FromDays(1), true),
        ];
        foreach (var (later, isDue) in checks)
        {
            clock.Shift(later);
            Assert.Equal(isDue, IsGreetingRequested());
        }
    }

    [Fact]
    public void RewardsOfTheFirstWeekAreFixedAndEachBoxOpensOncePerRound()
    {
        using var map = new MapScene();
        var config = DailyRewardConfig.Current;
        List<int> boxes = [];
        for (int claim = 0; claim < 61; claim++)
        {
            var result = DailyRewardController.GiveReward(claim % 5);
            if (claim < 7) Assert.Same(config.Days[claim][0], result.CardRewards[claim % 5]);
            else Assert.All(config.Pools, pool => Assert.Single(result.CardRewards, card => pool.Any(one => ReferenceEquals(one, card))));
            if (result.Box != null) boxes.Add(claim + 1);
        }
        Assert.Equal([3, 7, 14, 22, 30, 33, 37, 44, 52, 60], boxes);
    }

    [Fact]
    public void RewardCanBeClaimedOnlyAfterTheCardsHaveTurnedAndTheBoxFollows()
    {
        using var map = new MapScene(() => (DailyRewardData.Active, DailyRewardData.Time, MapScene.Inventory.LastLevel) = (false, 2, 12));
        int coins = MapScene.Inventory.CurrentCoin;
        map.Until("the gift greets", () => MapScene.Popups.Top is DailyRewardPopup);
        map.Run.Play(.3);
        map.Hand.Key(EditKey.Back);
        var cards = map.Run.Root.FindAllBelow<DailyCardItem>().ToList();
        map.Until("the player can choose", () => cards.TrueForAll(card => card.CanBeChosen));
        map.Hand.Tap("card 5");
        var config = DailyRewardConfig.Current;
        RewardItem[] gifts = [config.Days[2][0], .. config.ProgressRewards[0].Items];
        Assert.Equal((3, gifts.AmountOf(RewardType.InfiniteHeart), gifts.Coins()),
            (DailyRewardData.Time, MainContainer.OwedRewards.AmountLeft(RewardType.InfiniteHeart),
            MainContainer.OwedRewards.AmountLeft(RewardType.Coin)));
        for (int i = 0; i < 40 && MapScene.Popups.Top != null; i++)
        {
            map.Hand.Key(EditKey.Back);
            map.Run.Play(.5);
        }
        Assert.Null(MapScene.Popups.Top);
        Assert.Equal((coins + gifts.Coins(), (float)gifts.AmountOf(RewardType.InfiniteHeart)),
            (MapScene.Inventory.CurrentCoin, MapScene.Inventory.HeartInfinitTimeInMinute));
    }

    [Fact]
    public void BubbleWithTheContentOfABoxClosesBeforeTheCountersOfTheStockAppear()
    {
        using var map = new MapScene();
        MapScene.Popups.ShowDialog<DailyRewardPopup>(DailyRewardPopup.Path);
        map.Run.Play(.1);
        var cards = map.Run.Root.FindAllBelow<DailyCardItem>().ToList();
        map.Until("the player can choose", () => cards.TrueForAll(card => card.CanBeChosen));
        map.Hand.Tap("card 2");
        map.Run.Play(1);
        map.Hand.Tap("gift 5");
        Assert.NotNull(map.Run.Root.FindBelow<ProgressRewardBubble>());
        map.Hand.Tap("go on");
        map.Run.Play(.5);
        Assert.Null(map.Run.Root.FindBelow<ProgressRewardBubble>());
    }
}
