using Wemble.Events;
using Wemble.LocalServices;
using Wemble.Meta;
using Wemble.Stage;
using Wemble.Tests.LocalServices;
using Wemble.Tests.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Events;

public sealed class TreasureTests
{
    static EndlessTreasureLogic Treasure => EndlessTreasureLogic.Current;
    static int Coins => MapScene.Inventory.CurrentCoin;
    static int CoinsOfCard(int index) => EndlessTreasureModel.Get().treasureConfigs[index].normalCardRewards.Coins();

    static MapScene At(int level) => new(() =>
    {
        MapScene.Inventory.LastLevel = level;
        ABTestRepository.EndlessConfig.Remove();
    });

    static MapScene Opened(int taken)
    {
        var map = At(51);
        map.Until("it greets", () => MapScene.Popups.Top is EndlessTreasurePopup);
        MapScene.Popups.RemoveAllDialogs();
        EndlessTreasurePrefs.TreasureIndex = taken;
        map.Run.Play(.6);
        map.Hand.Tap("treasure");
        map.Run.Play(1.6);
        return map;
    }

    [Theory]
    [InlineData(50, false)]
    [InlineData(51, true)]
    public void TreasureIsAvailableAfterLevelFiftyAsTheNewsSay(int level, bool isThere)
    {
        using var server = new TestServer();
        Assert.Equal(isThere, level >= CalendarFeature.AllEvents.Single(one => one.Name == "EndlessTreasure")
            .News!.FromLevel(server.World));
        using var map = At(level);
        MapScene.Popups.RemoveAllDialogs();
        map.Run.Play(.6);
        Assert.Equal(isThere, map.Hand.TryTap("treasure"));
    }

    [Fact]
    public void PeriodsFollowEachOtherAndOnlyTheirEndBringsAllCardsBack()
    {
        using var map = new MapScene(() => MapScene.Inventory.LastLevel = 51);
        long start = map.Run.Clock.Utc.AddDays(-10).ToUnixTimeSeconds();
        void Send(int version, long from)
        {
            ABTestRepository.EndlessConfig.Save($$"""{ "version": {{version}}, "isActive": true, "startTime": {{from}}, "resetAfterDays": 3 }""");
            EndlessTreasurePrefs.TreasureIndex = 2;
            Treasure.EnterMap();
        }
        Send(1, start * 1000);  // in milliseconds by mistake, so the first period lies far in the future
        Assert.False(Treasure.IsShown);
        Send(2, start);
        Assert.Equal((start + 9 * 86400, start + 12 * 86400, 0),
            (EndlessTreasurePrefs.PeriodStart, EndlessTreasurePrefs.PeriodEnd, EndlessTreasurePrefs.TreasureIndex));
        Send(3, start + 9 * 86400);
        Assert.Equal(2, EndlessTreasurePrefs.TreasureIndex);
        map.Run.Clock.Shift(TimeSpan.FromDays(2));
        map.Run.Play(1.2);
        Assert.Equal((start + 12 * 86400, 0), (EndlessTreasurePrefs.PeriodStart, EndlessTreasurePrefs.TreasureIndex));
    }

    [Fact]
    public void SettingTheClockBackGivesNoFreeCardTwice()
    {
        using var map = At(51);
        foreach (int back in (int[])[30, 90])
        {
            map.Run.Clock.Shift(TimeSpan.FromDays(-back));
            Treasure.EnterMap();
            TreasureTaking.TakeFree(Treasure.GetTreasures()[0]);
            map.Run.Clock.Shift(TimeSpan.FromDays(back));
            Treasure.EnterMap();
        }
        Assert.Equal(2, EndlessTreasurePrefs.TreasureIndex);
    }

    [Theory]
    [InlineData(86398, 0, false)]
    [InlineData(86400, 12, true)]
    [InlineData(86400, 13, false)]
    public void TreasureGreetsOnceADayWhileTwoCardsAreLeft(int secondsAgo, int taken, bool greets)
    {
        using var map = At(51);
        (EndlessTreasurePrefs.LastTimeSeen, EndlessTreasurePrefs.TreasureIndex) =
            (map.Run.Clock.Utc.ToUnixTimeSeconds() - secondsAgo, taken);
        Treasure.EnterMap();
        Assert.Equal(greets, MetaPopupWrapperPrefs.GetPopupList().Contains(nameof(PopupName.EndlessTreasurePopup)));
    }

    [Fact]
    public void CardIsTakenAtOnceAndTapsAreIgnoredDuringTheAnimation()
    {
        using var map = Opened(0);
        int coins = Coins;
        map.Hand.Tap("take");
        Assert.Equal((1, coins + CoinsOfCard(0)),
            (EndlessTreasurePrefs.TreasureIndex, Coins + MainContainer.OwedRewards.AmountLeft(RewardType.Coin)));
        for (int i = 0; i < 12; i++)
        {
            map.Hand.Key(EditKey.Back);
            foreach (string name in (string[])["take", "locked", "close"]) map.Hand.TryTap(name);
            map.Run.Play(.3);
        }
        Assert.Equal((1, coins + CoinsOfCard(0)), (EndlessTreasurePrefs.TreasureIndex, Coins));
        map.Until("the next card is taken", () => map.Hand.TryTap("take") && EndlessTreasurePrefs.TreasureIndex == 2);
        MapScene.Popups.RemoveAllDialogs();
        map.Run.Play(.1);
        Assert.Equal((coins + CoinsOfCard(0) + CoinsOfCard(1), 0), (Coins, MainContainer.OwedRewards.AmountLeft(RewardType.Rocket)));
    }

    [Theory]
    [InlineData(50, 1)]
    [InlineData(10, 14)]
    public void ServerConfigurationWithTwoCoinRewardsOnOneCardIsIgnored(int secondKind, int cards)
    {
        using var map = At(50);
        ABTestRepository.EndlessConfig.Save($$"""{ "treasureConfigs": [{ "normalCardRewards": [{ "t": 10, "v": 5 }, { "t": {{secondKind}}, "v": 5 }] }] }""");
        Assert.Equal(cards, EndlessTreasureModel.Get().treasureConfigs.Count);
    }

    [Fact]
    public void AfterTheLastCardTheFinishedTextAppears()
    {
        using var map = Opened(13);
        map.Hand.Tap("take");
        map.Run.Play(3.1);
        Assert.False(map.Hand.Sees(LocalizationTerms.Meta.Popup.EndlessTreasure.FinishedText));
        map.Run.Play(.4);
        Assert.True(map.Hand.Sees(LocalizationTerms.Meta.Popup.EndlessTreasure.FinishedText));
    }

    [Theory]
    [InlineData("paid", 3, true)]
    [InlineData("refused", 2, false)]
    [InlineData("late", 3, true)]
    [InlineData("in the next period", 0, true)]
    public void PaidCardGivesItsRewardsOnceAndCountsOnlyInItsOwnPeriod(string answer, int taken, bool isPaid)
    {
        using var map = Opened(2);
        var till = Till.Open();
        (till.Refuses, till.LosesAnswers) = (answer == "refused", answer is "late" or "in the next period");
        int coins = Coins;
        map.Run.Play(.2);
        map.Hand.Tap("buy");
        map.Until("the store has answered", () => MapScene.Popups.Top is PurchaseFeedback);
        MapScene.Popups.RemoveAllDialogs();
        if (answer == "in the next period") map.Run.Clock.Shift(TimeSpan.FromDays(7));
        map.Run.Play(1);
        MainContainer.PurchaseHandler!.ResumeOpenOrders();
        map.Run.Play(1);
        Assert.Equal((taken, coins + (isPaid ? CoinsOfCard(2) : 0)),
            (EndlessTreasurePrefs.TreasureIndex, Coins + MainContainer.OwedRewards.AmountLeft(RewardType.Coin)));
    }
}
