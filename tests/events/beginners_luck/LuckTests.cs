using Wemble.Events;
using Wemble.Level;
using Wemble.Tests.Level;
using Wemble.Ui;

namespace Wemble.Tests.Events;

public sealed class LuckTests : IDisposable
{
    readonly PlayedLevel game = new(number: 0);

    BeginnersLuckLogic Luck => game.Run.Get<BeginnersLuckLogic>();

    public void Dispose() => game.Dispose();

    void Begin(int chest, int medals)
    {
        Luck.ActivateNow();
        (BeginnersLuckPrefs.CurrentChestIndex, BeginnersLuckPrefs.MedalCount) = (chest, medals);
    }

    [Fact]
    public void WinThatFillsTheChestGivesItsRewardsAndLeftoverMedalsGoIntoTheNextOne()
    {
        Begin(chest: 0, medals: 2);
        Luck.OnLevelStart(9);
        var win = Luck.OnWin(9, DifficultyUi.Difficult)!;
        Assert.Equal((0, 2, 3), (win.ChestIndex, win.MedalsBefore, win.MedalsAfter));
        Assert.Equal((Luck.Config.milestones[0].gold, 1, 1),
            (MainContainer.OwedRewards.AmountLeft(RewardType.Coin), BeginnersLuckPrefs.CurrentChestIndex, Luck.MedalCount));
    }

    [Fact]
    public void InvalidStoredChestCountsAsTheFirst()
    {
        Begin(chest: 0, medals: 0);
        Stored.Set("beginnersLuckCurrentMilestone", -1);
        Assert.Equal(0, Luck.OnWin(9, DifficultyUi.Normal)?.ChestIndex);
    }

    [Fact]
    public void LastChestGivesItsRewardsToo()
    {
        Begin(chest: 2, medals: 9);
        game.Start(4, withLesson: false);
        int pinwheels = game.Inventory.Disco;
        game.WinUntilDialog();
        game.TapOnToTheMap();
        Assert.Equal((pinwheels + 1, true, false), (game.Inventory.Disco, game.Inventory.HeartInfinitActive, Luck.HasChestToFill));
    }

    [Fact]
    public void LevelThatWasLostBeforeShowsALockAndBringsNoMedal()
    {
        Begin(chest: 0, medals: 2);
        game.Start(4, withLesson: false);
        game.GiveUp();
        game.Run.Play(.5);
        Assert.True(game.Hand.Sees(LocalizationTerms.Meta.Popup.BeginnersLuck.BeginnersLuckEventUi.LockGroup));
        game.Hand.Tap("info");
        Assert.IsType<BeginnersLuckInfo>(game.Dialog);
        Luck.OnLevelStart(4);
        Assert.Equal(new LuckWin(0, 0, 0), Luck.OnWin(4, DifficultyUi.Normal));
    }

    [Fact]
    public void LeavingBeforeTheFirstMoveIsAnAttempt()
    {
        Begin(chest: 0, medals: 0);
        game.Start(4, withLesson: false);
        CoreContainer.LevelExit!.QuiteLevel();
        game.Start(4, withLesson: false);
        game.WinUntilDialog();
        Assert.Equal(0, Luck.MedalCount);
    }

    [Theory]
    [InlineData(DayOfWeek.Friday, 11, 6, 47)]
    [InlineData(DayOfWeek.Saturday, 12, 6, 22)]
    [InlineData(DayOfWeek.Saturday, 12, 5, 0)]
    [InlineData(DayOfWeek.Sunday, 8, 6, 0)]
    [InlineData(DayOfWeek.Monday, 10, 6, 0)]
    public void OnlyTheLatestWeekdayCanStartTheEvent(DayOfWeek day, int hour, int level, int hoursOpen)
    {
        ABTestRepository.BeginnersLuckModel.Save("""
            {"al":5,"ms":[{"mc":3}],"adah":[{"ada":5,"sh":{"h":10},"adu":{"h":48}},{"ada":0,"sh":{"h":9},"adu":{"h":24}}]}
            """);
        game.Inventory.LastLevel = level;
        EventDays.GoTo(day, hour);
        Luck.StartOrEndIfDue();
        Assert.Equal(hoursOpen, Luck.IsActive ? Luck.TimeLeft.TotalHours : 0, 2);
    }

    [Fact]
    public void WinningTheActivationLevelStartsTheEventAndItsEndEmptiesTheChest()
    {
        EventDays.GoTo(DayOfWeek.Monday, 12);
        Luck.OnWin(5, DifficultyUi.Normal);
        Assert.Equal(23, Luck.TimeLeft.TotalHours, 2);
        BeginnersLuckPrefs.MedalCount = 2;
        EventDays.GoTo(DayOfWeek.Tuesday, 11.1);
        Luck.StartOrEndIfDue();
        Assert.Equal((false, 0), (Luck.IsActive, Luck.MedalCount));
    }
}
