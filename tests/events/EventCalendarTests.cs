using Wemble.Events;
using static System.DayOfWeek;

namespace Wemble.Tests.Events;

public sealed class EventCalendarTests
{
    static TimeZoneInfo WithSummerTime() => TimeZoneInfo.CreateCustomTimeZone("z", TimeSpan.FromHours(1), "z", "z", "z",
    [
        TimeZoneInfo.AdjustmentRule.CreateAdjustmentRule(DateTime.MinValue.Date, DateTime.MaxValue.Date, TimeSpan.FromHours(1),
            LastSunday(3), LastSunday(10)),
    ]);

    static TimeZoneInfo.TransitionTime LastSunday(int month) =>
        TimeZoneInfo.TransitionTime.CreateFloatingDateRule(new(1, 1, 1, 2, 0, 0), month, week: 5, Sunday);

    [Theory]
    [InlineData("2026-03-12")]
    [InlineData("2026-10-08")]
    public void EventsFollowTheLocalClockAlsoWhenSummerTimeBeginsOrEnds(string thursday)
    {
        var first = DateTime.Parse(thursday, System.Globalization.CultureInfo.InvariantCulture);
        using var run = new Run(new() { Strict = true, Zone = WithSummerTime(), StartsAt = new(first.AddDays(-1), default) });
        using var here = run.Enter();
        Game.Prepare(run);
        MainContainer.MetaInventory.LastLevel = 60;
        var (luck, claw, wheel) = (run.Get<BeginnersLuckLogic>(), run.Get<LuckyClawLogic>(), run.Get<LuckyWheelLogic>());
        foreach (var now in from day in Enumerable.Range(0, 42) from hour in (double[])[.5, 7.5, 8.5, 9.5, 23.5] select first.AddDays(day)
            .AddHours(hour))
        {
            run.Clock.Shift(LocalTime.At(now) - run.Clock.Utc);
            HotStreakPref.Level = 2;
            luck.StartOrEndIfDue();
            claw.Start();
            EventSunflowerLogic.CheckSunflowerState();
            HotStreakLogic.CheckAndStart();
            var day = now.DayOfWeek;
            bool isLucky = day is Sunday or Wednesday && now.Hour >= 9 || day is Monday or Thursday && now.Hour < 8;
            Assert.Equal((now, isLucky, day is Monday or Tuesday, day is Thursday or Friday, day == Saturday
                && now.Hour == 0, now.Hour == 0),
                (now, luck.IsActive, claw.IsActive, EventSunflowerPref.IsSunflowerActive, HotStreakPref.Level == 0, wheel.ResetIfNeeded()));
        }
    }
}
