namespace Wemble.Inventory;

/// <summary>
/// Refills the hearts as time goes by, also for the time in which the game was closed, and ends infinite hearts when their time is up.
/// The game creates one at the start and keeps it.
/// </summary>
public sealed class GameHeartController : Component
{
    readonly MetaInventory inventory = MainContainer.MetaInventory;

    /// <summary>When the refill of the next heart started. Null if no refill is running.</summary>
    DateTimeOffset? RefillStart => CanShowTimer ? inventory.RefillStart : null;

    static TimeSpan RefillDuration => TimeSpan.FromMinutes(MainContainer.GameEconomyConfig.TimeToRefill);

    /// <summary>Whether hearts are missing, so the time until the next one is shown.</summary>
    public bool CanShowTimer => inventory.Heart < inventory.GetMaxHeart();

    /// <summary>Null if no refill is running.</summary>
    public TimeSpan? TimeToNextHeart => RefillStart is { } start ? RefillDuration - (Clock.Utc - start) : null;

    /// <summary>How long hearts stay infinite. Null if they aren't.</summary>
    public TimeSpan? InfiniteTimeLeft => inventory.HeartInfinitActive
        ? TimeSpan.FromMinutes(inventory.HeartInfinitTimeInMinute) - (Clock.Utc - inventory.HeartInfinitStartTime)
        : null;

    /// <summary>
    /// Changes whenever <see cref="TimerText"/> changes. Comparing numbers is cheaper than making the text in every frame.
    /// </summary>
    public int TimerSeconds => (int)((InfiniteTimeLeft ?? TimeToNextHeart)?.TotalSeconds ?? -1);

    /// <summary>
    /// How long hearts stay infinite, or the time until the next heart, as 04:30, 01:05:09 or 2 days. Empty if hearts are full.
    /// </summary>
    public string TimerText => (InfiniteTimeLeft ?? TimeToNextHeart) is { } time ? TimeUtil.FormatShort(time) : "";

    /// <summary>What the heart counter shows: <see cref="TimerText"/>, or the word "full" if that is empty.</summary>
    public static string CounterText =>
        MainContainer.GameHeartController?.TimerText is { Length: > 0 } time ? time : LocalizationTerms.General.Utils.Full;

    protected override void Started()
    {
        if (inventory.HeartInfinitActive) EndInfiniteHeartsIfTimeIsUp();  // their time may have run out while the game was closed
        if (InfiniteTimeLeft < TimeSpan.Zero) inventory.ClearInfinitHeart();  // in a damaged save, they may have no length
        StartOrStopRefill();
        inventory.AnyHeartStateUpdated += StartOrStopRefill;
        Begin(KeepRefilling());
    }

    protected override void Destroyed() => inventory.AnyHeartStateUpdated -= StartOrStopRefill;

    /// <summary>Starts the refill timer when a heart is missing, and stops it when hearts are full. A running timer goes on.</summary>
    void StartOrStopRefill()
    {
        if (!CanShowTimer) inventory.DeleteHeartLastTime();
        else if (RefillStart == null) inventory.HeartLastTime = Clock.Utc;
    }

    IEnumerator<Wait> KeepRefilling()
    {
        while (true)
        {
            if (inventory.HeartInfinitActive) EndInfiniteHeartsIfTimeIsUp();
            else if (RefillStart is { } start) Refill(Clock.Utc - start);
            else StartOrStopRefill();  // the maximum of hearts may have changed, which raises no event
            yield return Wait.Seconds(1);
        }
    }

    void EndInfiniteHeartsIfTimeIsUp()
    {
        float minutes = inventory.HeartInfinitTimeInMinute;
        if (minutes <= 0 || InfiniteTimeLeft >= TimeSpan.Zero) return;
        AnalyticsSourceSink.Sink(Currencies.Heart, (int)minutes, AnalyticsSourceSink.ItemTypeLifePopup,
            AnalyticsSourceSink.ItemPartDefault);
        inventory.ClearInfinitHeart();
    }

    /// <summary>Adds one heart for each refill time that has passed. The rest of the time counts for the next heart.</summary>
    void Refill(TimeSpan passed)
    {
        if (RefillDuration <= TimeSpan.Zero || passed < RefillDuration) return;
        int hearts = (int)Math.Min(passed / RefillDuration, inventory.NeededHeart);
        var rest = TimeSpan.FromTicks(passed.Ticks % RefillDuration.Ticks);
        inventory.HeartLastTime = Clock.Utc - rest;
        inventory.Heart += hearts;
    }
}
