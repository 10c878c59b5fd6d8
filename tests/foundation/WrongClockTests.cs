namespace Wemble.Tests.Foundation;

/// <summary>Moments that were stored while the clock was wrong.</summary>
public sealed class WrongClockTests : InsideRun
{
    const string Key = "last gift";

    DateTimeOffset Now => Run.Clock.Utc;

    void Shift(double hours) => Run.Clock.Shift(TimeSpan.FromHours(hours));

    /// <summary>Hours since the stored moment.</summary>
    double Age => (Now - Stored.PastTime(Key))!.Value.TotalHours;

    [Fact]
    public void WhatLiesAheadCountsFromWhenTheClockIsRightAgain()
    {
        Stored.Set(Key, Now.AddDays(365));
        Assert.Equal(0, Age);
        Shift(hours: 5);
        Assert.Equal(5, Age);
        Stored.Set("a wait", Now.AddDays(365));
        Assert.Equal(Now.AddHours(4), Stored.EndTime("a wait", TimeSpan.FromHours(4)));
        Shift(hours: 3);
        Assert.Equal(Now.AddHours(1), Stored.EndTime("a wait", TimeSpan.FromHours(4)));
    }

    [Fact]
    public void MovingTheClockToAndFroBringsNothingTwice()
    {
        Stored.Set(Key, Now);
        Shift(hours: -48);
        Assert.Equal(0, Age);
        Shift(hours: 24);
        Stored.Set(Key, Now);
        Shift(hours: 24);
        Assert.Equal(0, Age);  // today's gift was taken before the clock was moved at all
        Shift(hours: -24);
        Assert.Equal(0, Age);  // and yesterday's on the way
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void APeriodOutlivesAnyWrongDates(bool hasDates)
    {
        var period = new StoredPeriod("season", Run.Get<Prefs>(), () => ["steps"], hasDates);
        var first = Now;
        Enter();
        Stored.Set("steps", 5);
        foreach (int days in (int[])[400, -90, -1, 3000, 400, -2000, 29])
        {
            Shift(hours: 24 * days);
            Enter();
            Shift(hours: -24 * days);
            Enter();
            Assert.Equal((days, 5), (days, Stored.Int("steps")));
        }

        void Enter()
        {
            if (period.TryReopen() || Now < period.EndTime && (period.StartTime <= Now || !hasDates)) return;
            period.End();
            var start = hasDates ? first.AddDays(30 * Math.Floor((Now - first) / TimeSpan.FromDays(30))) : Now;
            period.Begin(start, start.AddDays(30));
        }
    }

    /// <summary>The clock was wrong for a while in one sitting.</summary>
    [Fact]
    public void APeriodThatHasBegunAgainGivesWayToItself()
    {
        var period = new StoredPeriod("season", Run.Get<Prefs>(), () => ["steps"]);
        var end = Now.AddDays(1);
        for (int steps = 5; steps > 2; steps--)
        {
            period.End();
            period.Begin(end.AddDays(-2), end);
            Stored.Set("steps", steps);
        }
        Assert.Equal((true, 5, false), (period.TryReopen(), Stored.Int("steps"), period.TryReopen()));
    }

    /// <summary>A period that a wrong clock has begun ahead has its time one day; another may run by then.</summary>
    [Fact]
    public void WhatAWrongClockHasBegunTakesNoLaterPeriodAway()
    {
        var period = new StoredPeriod("season", Run.Get<Prefs>(), () => ["steps"]);
        foreach (var (days, steps) in new[] { (50, 4), (-50, 1), (45, 2), (-40, 1), (25, 3), (20, 3), (15, 2) })
        {
            Shift(hours: 24 * days);
            if (!period.TryReopen() && !(period.StartTime <= Now && Now < period.EndTime))
            {
                period.End();
                period.Begin(Now, Now.AddDays(30));
                Stored.Set("steps", steps);
            }
            Assert.Equal(steps, Stored.Int("steps"));
        }
    }

    [Fact]
    public void AfterMonthsWithAClockThatWasAheadTheLastSeasonGoesOnAndEndsOnce()
    {
        var period = new StoredPeriod("season", Run.Get<Prefs>(), () => ["steps"], hasDates: false);
        Shift(hours: 24 * 365);
        for (int season = 1; season <= 3; season++)
        {
            period.End();
            period.Begin(Now, Now.AddDays(28));
            Stored.Set("steps", season);
            Shift(hours: 24 * 28);
        }
        Shift(hours: -24 * 366);
        period.TryReopen();
        Assert.Equal((3, Now.AddDays(28)), (Stored.Int("steps"), period.EndTime));
        Shift(hours: 24 * 28);
        period.End();
        Assert.False(period.TryReopen());
    }

    /// <summary>A single one without brackets, and several with values that have no meaning any more.</summary>
    [Theory]
    [InlineData("{{\"Start\":\"{0:s}Z\",\"End\":\"{1:s}Z\",\"Numbers\":{{\"steps\":5}}}}")]
    [InlineData("[{{\"Start\":\"{1:s}Z\",\"End\":\"{1:s}Z\",\"Number\":2,\"Doubts\":1}},{{\"Start\":\"{0:s}Z\",\"End\":\"{1:s}Z\",\"Numbers\":{{\"steps\":5}},\"OpenUntil\":\"{1:s}Z\"}}]")]
    public void APeriodOfAnOldSaveGoesOn(string saved)
    {
        Stored.Set("season_last_period", string.Format(System.Globalization.CultureInfo.InvariantCulture, saved, Now.AddDays(-1), Now.AddDays(1)));
        Assert.Equal((true, 5), (new StoredPeriod("season", Run.Get<Prefs>(), () => ["steps"]).TryReopen(), Stored.Int("steps")));
    }

    [Fact]
    public void WhoTakesTomorrowsGiftTodayHasNoneTomorrowButHeartsGoOn()
    {
        double toTonight = 23 - Now.TimeOfDay.TotalHours;
        Stored.Set("a heart", Now);
        Shift(toTonight + 24);
        Stored.Set(Key, Now);
        Stored.Set("a heart", Now);
        Shift(-24);
        Assert.Equal((Now, Now), (Stored.PastLocalTime(Key), Stored.PastTime("a heart")));
        Shift(9);
        Assert.Equal((Now, Now.AddHours(-9)), (Stored.PastLocalTime(Key), Stored.PastTime("a heart")));
    }

    [Fact]
    public void FreeTimeIsUsedUpWhateverTheClockSays()
    {
        var span = new StoredTimer(Run, Run.Get<Prefs>().Encrypted, "free hearts");
        span.Begin(Now);
        foreach (int moved in (int[])[0, -600, 9000, -365 * 24 * 60])
        {
            Run.Clock.Shift(TimeSpan.FromMinutes(5));
            var used = Now - span.Start;
            Run.Clock.Shift(TimeSpan.FromMinutes(moved));
            Assert.True(moved > 0 || used == Now - span.Start, $"{used} were used up, then {Now - span.Start}");
        }
    }
}
