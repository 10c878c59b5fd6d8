using Wemble.Events;
using Wemble.Level;
using Wemble.Meta;
using Wemble.Tests.Level;
using Wemble.Tests.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Events;

public class SunflowerTests
{
    static bool IsRunningAfterACheck()
    {
        EventSunflowerLogic.CheckSunflowerState();
        return EventSunflowerPref.IsSunflowerActive;
    }

    [Fact]
    public void SunflowerRunsFromMidnightAndReturnsOnAThursdayAfterItsBreak()
    {
        using var game = new PlayedLevel(number: 0);
        game.Inventory.LastLevel = 35;
        EventDays.GoTo(DayOfWeek.Monday, 15);
        Assert.False(IsRunningAfterACheck());
        game.Inventory.LastLevel = 36;
        Assert.True(IsRunningAfterACheck());
        Assert.Equal(33, EventSunflowerLogic.TimeLeft.TotalHours, 2);
        Assert.Equal(2, game.Run.Get<Notices>().Waiting.Count(notice => notice.Channel == "event"));
        foreach (var (day, runs) in (ReadOnlySpan<(DayOfWeek, bool)>)
            [(DayOfWeek.Wednesday, false), (DayOfWeek.Thursday, false), (DayOfWeek.Wednesday, false), (DayOfWeek.Thursday, true)])
        {
            EventDays.GoTo(day, 10);
            Assert.Equal(runs, IsRunningAfterACheck());
        }
    }

    [Fact]
    public void RunningSunflowerKeepsItsEndIfTheServerShortensTheDuration()
    {
        using var game = new PlayedLevel(number: 0);
        EventSunflowerLogic.StartEvent();
        var end = EventSunflowerPref.FinishedTime;
        ABTestRepository.SunflowerConfig.Save("""{ "duration_min": 1, "duration_max": 1 }""");
        Assert.Equal(end, EventSunflowerPref.FinishedTime);
    }

    [Fact]
    public void GiftsAreOwedAtExactlyTwoEightAndNineteenWins()
    {
        using var game = new PlayedLevel(number: 0);
        EventSunflowerLogic.StartEvent();
        var wins = Enumerable.Range(0, 21).Select(_ => EventSunflowerLogic.AddWin()).OfType<SunflowerWin>().ToArray();
        Assert.Equal(19, wins.Length);
        Assert.Equal([(2, 30), (8, 60), (19, 120)], wins.Where(win => win.GiftRewards != null)
            .Select(win => (win.Wins, win.GiftRewards!.AmountLeft(RewardType.InfiniteHeart))));
    }

    [Fact]
    public void SunflowerNeverStartsInALevelAndShowsItsLastGift()
    {
        using var game = new PlayedLevel();
        game.Inventory.LastLevel = 40;
        Assert.False(IsRunningAfterACheck());
        EventSunflowerLogic.StartEvent();
        EventSunflowerPref.Wins = 18;
        game.WinUntilDialog();
        game.Until(() => game.Dialog is GiftUnpackerPopup || !game.Hand.TryTap("go on") && game.Dialog is GiftUnpackerPopup);
        game.TapOnToTheMap();
        Assert.True(game.Inventory.HeartInfinitActive);
        game.Until(() => !EventSunflowerPref.IsSunflowerActive);
    }

    [Fact]
    public void PreLevelPanelShowsBothLessonsOnceAndTheBackKeyClosesOnlyTheInfoDialog()
    {
        using var map = new MapScene(() =>
        {
            MapScene.Inventory.LastLevel = 38;
            MetaTutorialController.IsSunflowerTutorialShown = MetaTutorialController.IsHotStreakTutorialShown = false;
        });
        MapScene.Popups.RemoveAllDialogs();
        MetaContainer.MetaHudPanel!.ShowLevelStart();
        foreach (string lesson in (string[])[LocalizationTerms.Meta.Tutorial.Sunflower, LocalizationTerms.Meta.Tutorial.HotStreak])
        {
            map.Run.Play(1.2);
            Assert.True(map.Hand.Sees(lesson), lesson);
            map.Hand.TapAt(new(40, 40));
        }
        map.Run.Play(.6);
        map.Hand.Tap("info");
        map.Run.Play(.6);
        Assert.IsAssignableFrom<EventInfoPopup>(MapScene.Popups.Top);
        foreach (var below in (Type?[])[typeof(LevelStartPanelManager), null])
        {
            map.Hand.Key(EditKey.Back);
            map.Run.Play(1);
            Assert.Equal(below, MapScene.Popups.Top?.GetType());
        }
    }
}
