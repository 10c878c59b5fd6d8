namespace Wemble.Inventory;

/// <summary>
/// Gives back hearts as time goes by, also for the time in which the game was closed, and ends infinite hearts.
/// One lives as long as the game.
/// </summary>
public sealed class GameHeartController : Component
{
    readonly MetaInventory inventory = MainContainer.MetaInventory;

    /// <summary>The stored one, whoever wrote it. Null while no refill period runs.</summary>
    DateTimeOffset? PeriodStart => CanShowTimer ? inventory.RefillStart : null;

    static TimeSpan RefillTime => TimeSpan.FromMinutes(MainContainer.GameEconomyConfig.TimeToRefill);

    /// <summary>Hearts are missing: the time until the next one is to be shown.</summary>
    public bool CanShowTimer => inventory.Heart < inventory.GetMaxHeart();

    /// <summary>Null while none is on its way.</summary>
    public TimeSpan? TimeToNextHeart => PeriodStart is { } start ? RefillTime - (Clock.Utc - start) : null;

    /// <summary>Null while hearts are not infinite.</summary>
    public TimeSpan? InfiniteTimeLeft => inventory.HeartInfinitActive
        ? TimeSpan.FromMinutes(inventory.HeartInfinitTimeInMinute) - (Clock.Utc - inventory.HeartInfinitStartTime)
        : null;

    /// <summary>Changes as often as <see cref="TimerText"/> does.</summary>
    public int TimerSeconds => (int)((InfiniteTimeLeft ?? TimeToNextHeart)?.TotalSeconds ?? -1);

    /// <summary>What the heart counter shows: the rest of the free time, or the time until the next heart, as 04:30, 01:05:09 or 2 days.</summary>
    public string TimerText => (InfiniteTimeLeft ?? TimeToNextHeart) is { } time ? TimeUtil.Shortest(time) : "";

    /// <summary>For counters: that time, or that hearts are full.</summary>
    public static string CounterText => MainContainer.GameHeartController?.TimerText is { Length: > 0 } time ? time : LocalizationTerms.General.Utils.Full;

    protected override void Started()
    {
        if (InfiniteTimeLeft < TimeSpan.Zero) inventory.ClearInfinitHeart();
        FollowHearts();
        inventory.AnyHeartStateUpdated += FollowHearts;
        Begin(KeepRefilling());
    }

    protected override void Destroyed() => inventory.AnyHeartStateUpdated -= FollowHearts;

    /// <summary>A running period goes on: spending a second heart does not start it anew.</summary>
    void FollowHearts()
    {
        if (!CanShowTimer) inventory.DeleteHeartLastTime();
        else if (PeriodStart == null) inventory.HeartLastTime = Clock.Utc;
    }

    IEnumerator<Wait> KeepRefilling()
    {
        while (true)
        {
            if (inventory.HeartInfinitActive) EndInfiniteHearts();
            else if (PeriodStart is { } start) Refill(Clock.Utc - start);
            else FollowHearts();  // the maximum may have changed, and no heart was written
            yield return Wait.Seconds(1);
        }
    }

    void EndInfiniteHearts()
    {
        float minutes = inventory.HeartInfinitTimeInMinute;
        if (minutes <= 0 || InfiniteTimeLeft >= TimeSpan.Zero) return;
        AnalyticsSourceSink.Sink(Currencies.Heart, (int)minutes, AnalyticsSourceSink.ItemTypeLifePopup, AnalyticsSourceSink.ItemPartDefault);
        inventory.ClearInfinitHeart();
    }

    /// <summary>What is left of the time after the last whole heart counts for the next.</summary>
    void Refill(TimeSpan passed)
    {
        if (RefillTime <= TimeSpan.Zero || passed < RefillTime) return;
        int hearts = (int)Math.Min(passed / RefillTime, inventory.NeededHeart);
        inventory.HeartLastTime = Clock.Utc - TimeSpan.FromTicks(passed.Ticks % RefillTime.Ticks);
        inventory.Heart += hearts;
    }
}
