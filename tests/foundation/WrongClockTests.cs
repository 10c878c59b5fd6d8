namespace Wemble.Tests.Foundation;

/// <summary>Times that were stored while the clock was wrong.</summary>
public sealed class WrongClockTests : InsideRun
{
    const string Key = "last gift";

    DateTimeOffset Now => Run.Clock.Utc;

    void Shift(double hours) => Run.Clock.Shift(TimeSpan.FromHours(hours));

    /// <summary>Hours since the stored time.</summary>
    double Age => (Now - Stored.PastTime(Key))!.Value.TotalHours;

    [Fact]
    public void TimesThatAreTooFarInTheFutureAreCorrected()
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
    public void MovingTheClockBackAndForthGivesNoGiftTwice()
    {
        Stored.Set(Key, Now);
        Shift(hours: -48);
        Assert.Equal(0, Age);
        Shift(hours: 24);
        Stored.Set(Key, Now);
        Shift(hours: 24);
        Assert.Equal(0, Age);  // today's gift was taken before the clock was moved
        Shift(hours: -24);
        Assert.Equal(0, Age);  // yesterday's gift was taken while the clock was a day back
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void PeriodKeepsItsValuesWhateverTheClockShows(bool hasFixedDates)
    {
        var period = new StoredPeriod("season", Run.Get<Prefs>(), () => ["steps"], hasFixedDates);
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
            if (period.TryReopen() || Now < period.EndTime && (period.StartTime <= Now || !hasFixedDates)) return;
            period.End();
            var start = hasFixedDates ? first.AddDays(30 * Math.Floor((Now - first) / TimeSpan.FromDays(30))) : Now;
            period.Begin(start, start.AddDays(30));
        }
    }

    /// <summary>The clock was wrong for a while, so the same period was begun several times.</summary>
    [Fact]
    public void PeriodThatWasStartedAgainIsReopenedWithItsFirstValues()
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

    /// <summary>A clock that is ahead begins a period too early. When its dates come, another period may be running.</summary>
    [Fact]
    public void PeriodStartedByAWrongClockDoesNotReplaceALaterOne()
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
    public void LastSeasonContinuesAndEndsOnceAfterMonthsWithAClockThatWasAhead()
    {
        var period = new StoredPeriod("season", Run.Get<Prefs>(), () => ["steps"], hasFixedDates: false);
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

    /// <summary>Older versions stored a single period without brackets, or members that are ignored today.</summary>
    [Theory]
    [InlineData("{{\"Start\":\"{0:s}Z\",\"End\":\"{1:s}Z\",\"Numbers\":{{\"steps\":5}}}}")]
    [InlineData("[{{\"Start\":\"{1:s}Z\",\"End\":\"{1:s}Z\",\"Number\":2,\"Doubts\":1}},{{\"Start\":\"{0:s}Z\",\"End\":\"{1:s}Z\",\"Numbers\":{{\"steps\":5}},\"OpenUntil\":\"{1:s}Z\"}}]")]
    public void PeriodsOfOldSavesAreReopened(string saved)
    {
        Stored.Set("season_last_period",
            string.Format(System.Globalization.CultureInfo.InvariantCulture, saved, Now.AddDays(-1), Now.AddDays(1)));
        Assert.Equal((true, 5), (new StoredPeriod("season", Run.Get<Prefs>(), () => ["steps"]).TryReopen(), Stored.Int("steps")));
    }

    [Fact]
    public void TomorrowsGiftTakenTodayIsNotGivenAgainTomorrow()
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
    public void UsedUpTimeStaysUsedUpWhenTheClockChanges()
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
