using Wemble.Events;
using Wemble.Meta;
using Wemble.Tests.Level;

namespace Wemble.Tests.Events;

public sealed class StreakCalendarTests : IDisposable
{
    readonly PlayedLevel game = new(number: 0);

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(24, false)]
    [InlineData(25, true)]
    public void HotStreakStartsAtItsLevel(int level, bool isOn)
    {
        game.Inventory.LastLevel = level;
        HotStreakLogic.CheckAndStart();
        Assert.Equal(isOn, HotStreakLogic.IsActive());
    }

    [Theory]
    [InlineData(1, 2)]
    [InlineData(2, 0)]
    [InlineData(5, 0)]
    [InlineData(15, 0)]
    [InlineData(-1, 0)]
    public void ResetDayOrClockSetBackEndsTheStreak(int daysAfterWednesday, int wins)
    {
        ABTestRepository.HotStreakConfigV2.Save("""{"is_active":true,"start_level":1,"resetHotStreakOnTheseDays":[5]}""");
        EventDays.GoTo(DayOfWeek.Wednesday, 12);
        HotStreakLogic.CheckAndStart();
        HotStreakPref.Level = 2;
        game.Run.Clock.Shift(TimeSpan.FromDays(daysAfterWednesday));
        HotStreakLogic.CheckAndStart();
        Assert.Equal(wins, HotStreakLogic.GetLevel());
    }

    [Fact]
    public void HotStreakGreetsAtMostTwiceADayAndOnlyWhileItRuns()
    {
        HotStreakLogic.StartHotStreak();
        foreach (var (hours, greets) in (ReadOnlySpan<(int, bool)>)[(0, true), (12, false), (1, true), (-1000, false),
            (12, false), (1, true)])
        {
            MetaPopupWrapper.RemoveRequestedPopup("HotStreakInfo");
            game.Run.Clock.Shift(TimeSpan.FromHours(hours));
            HotStreakLogic.RequestToShowPopups();
            Assert.Equal(greets, MetaPopupWrapperPrefs.GetPopupList().Contains("HotStreakInfo"));
        }
        HotStreakLogic.FinishHotStreak();
        HotStreakLogic.RequestToShowPopups();
        Assert.DoesNotContain("HotStreakInfo", MetaPopupWrapperPrefs.GetPopupList());
    }
}
