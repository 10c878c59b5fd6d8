using Wemble.AdsAnalytics;
using Wemble.Gifts;
using Wemble.Meta;
using Wemble.Tests.Meta;

namespace Wemble.Tests.Gifts;

public sealed class FilmGiftTests : IDisposable
{
    readonly MapScene map = new(() =>
    {
        MapScene.Inventory.LastLevel = 24;
        Run.Current.Get<StandInAds>().EndAtOnce();
    });

    public void Dispose() => map.Dispose();

    int CoinsGained => map.Run.Get<ResourceJournal>().Balance(Currencies.Coin);
    RewardVideoLogic VideoTickets => map.Run.Get<RewardVideoLogic>();

    void TakeGift()
    {
        map.Until("the gift is taken", () => !map.Hand.TryTap("go on") && MapScene.Popups.Top == null);
        map.Run.Play(1);
    }

    void Tap(string name)
    {
        map.Hand.Tap(name);
        map.Run.Play(.6);
    }

    void Later(TimeSpan time)
    {
        map.Run.Clock.Shift(time);
        map.Run.Play(1.1);
    }

    [Fact]
    public void TelevisionShowsTheWaitInHoursMinutesAndSeconds()
    {
        var tv = new TvAdvController();
        (tv.Config.WaitHours, tv.Config.WaitMinutes, tv.Config.WaitSecond) = (1, 5, 20);
        tv.UpdateAdState();
        Tap("tv");
        TakeGift();
        Assert.True(map.Run.PlayUntil(() => map.Hand.Sees(PersianUtil.ToLocalizeNumbers("01:05:09")), 12));
    }

    [Fact]
    public void MostFramesOfAnIdleMapAllocateNoMemoryWhileReportsAreSent()
    {
        Wemble.Stage.Worlds.WithServer(map.Run);
        AnalyticsSession.Begin(map.Run);
        map.Run.Play(12);
        int quiet = 0;
        for (int frame = 0; frame < 120; frame++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            map.Run.Step();
            if (GC.GetAllocatedBytesForCurrentThread() == before) quiet++;
        }
        Assert.InRange(quiet, 90, 120);  // not all, because a character may begin to stroll
    }

    [Fact]
    public void TelevisionOffersTwoVideosAThirdAfterAWaitAndMoreOnTheNextDay()
    {
        int coins = new TvAdvController().GetRewardCoin();
        for (int film = 0; film < 2; film++)
        {
            Tap("tv");
            TakeGift();
        }
        Assert.True(map.Hand.Sees(PersianUtil.ToLocalizeNumbers("00:59:")));
        Tap("tv");
        Assert.True(map.Hand.Sees(LocalizationTerms.General.Advertise.TimeRemains));
        Tap(LocalizationTerms.General.Utils.Ok);

        Later(TimeSpan.FromHours(1));
        Tap("tv");
        TakeGift();
        Assert.Equal((3 * coins, false), (CoinsGained, map.Hand.TryTap("tv")));
        Later(TimeSpan.FromDays(1));
        Assert.False(map.Hand.Sees(LocalizationTerms.Meta.Hud.FreeReward));
        map.Open();
        Assert.True(map.Hand.Sees(LocalizationTerms.Meta.Hud.FreeReward));
    }

    [Fact]
    public void TelevisionsCountdownRunsToItsEndOverMidnight()
    {
        var halfAnHourBeforeMidnight = map.Run.Clock.Now.Date.AddDays(1).AddMinutes(-30);
        map.Run.Clock.Shift(halfAnHourBeforeMidnight - map.Run.Clock.Now.DateTime);
        for (int film = 0; film < 2; film++)
        {
            Tap("tv");
            TakeGift();
        }
        Later(TimeSpan.FromMinutes(40));
        Assert.True(map.Hand.Sees(PersianUtil.ToLocalizeNumbers("00:19:")));
        Later(TimeSpan.FromMinutes(20));
        Assert.True(map.Hand.Sees(LocalizationTerms.Meta.Hud.FreeReward));
    }

    [Theory]
    [InlineData("go on", 500, false)]
    [InlineData("take hearts", 300, true)]
    public void FourthTicketOwesItsCoinsUntilThePlayerChoosesCoinsOrHearts(string choice, int coins, bool areHeartsEndless)
    {
        for (int ticket = 0; ticket < 3; ticket++)
        {
            Tap("tickets");
            if (ticket > 0) Assert.False(map.Hand.TryTap("watch"));
            Later(TimeSpan.FromHours(3));
            Tap("watch");
            TakeGift();
        }
        Later(TimeSpan.FromHours(3));
        Tap("tickets");
        Tap("watch");
        map.Hand.Key(EditKey.Back);
        map.Run.Play(.6);
        map.Hand.Key(EditKey.Enter);
        map.Run.Play(.6);
        Assert.IsType<RewardVideoSelectPopup>(MapScene.Popups.Top);
        Assert.Equal((200, 0, true), (MainContainer.OwedRewards.AmountLeft(RewardType.Coin), VideoTickets.Tickets, VideoTickets.HasVideo));
        Tap(choice);
        TakeGift();
        Assert.Equal((coins, areHeartsEndless, 0),
            (CoinsGained, MapScene.Inventory.HeartInfinitActive, MainContainer.OwedRewards.AmountLeft(RewardType.Coin)));
    }

    [Theory]
    [InlineData(23, 1)]
    [InlineData(25, 0)]
    [InlineData(-23, 1)]
    [InlineData(-48, 0)]
    public void TicketsAreKeptForADayWhicheverWayTheClockIsMoved(int hours, int tickets)
    {
        VideoTickets.SeeVideoFinished();
        map.Run.Clock.Shift(TimeSpan.FromHours(hours));
        map.Open();
        Assert.Equal(tickets, VideoTickets.Tickets);
    }

    [Fact]
    public void VideoBelowTheTasksGivesItsCoinsOnceADay()
    {
        Tap("task");
        Tap("watch");
        TakeGift();
        Tap("task");
        Assert.IsAssignableFrom<TaskListPopup>(MapScene.Popups.Top);
        Assert.Equal((new TaskAdvController().GetRewardCoin(), false), (CoinsGained, map.Hand.TryTap("watch")));
    }
}
