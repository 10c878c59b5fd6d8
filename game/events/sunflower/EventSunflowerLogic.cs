using Wemble.Inventory;
using Wemble.Level;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Events;

/// <summary>The sunflower: it grows with every level that the player wins, and gives three gifts while it grows.</summary>
public static class EventSunflowerLogic
{
    /// <summary>The number of wins after which the sunflower is fully grown.</summary>
    public const int SunflowerMaxLevel = 19;

    static bool IsRunning => EventSunflowerPref.IsSunflowerActive;
    static bool IsFullyGrown => EventSunflowerPref.Wins >= SunflowerMaxLevel;
    static DateTimeOffset Now => Run.Current.Clock.Utc;

    public static TimeSpan TimeLeft => TimeUtil.TimeLeftUntil(EventSunflowerPref.FinishedTime);

    /// <summary>
    /// Called when the pre-level panel opens. Ends the event if it is over, or starts it if it is due. It never starts inside a level.
    /// </summary>
    public static void CheckSunflowerState()
    {
        bool isInLevel = CoreContainer.LevelManager != null;

        // If a wrong clock has ended the event too early, it continues.
        if (!isInLevel) EventSunflowerPref.Period.TryReopen();

        if (IsRunning) FinishIfOver();
        else if (!isInLevel && IsDue()) StartEvent();
    }

    public static void FinishIfOver()
    {
        if (!IsRunning) return;
        if (IsFullyGrown || Now > EventSunflowerPref.FinishedTime) FinishEvent();
    }

    /// <summary>
    /// The first sunflower starts as soon as the player has reached its level. Later ones start on Thursdays, after a break that is as long
    /// as the event itself.
    /// </summary>
    static bool IsDue()
    {
        if (MainContainer.MetaInventory.LastLevel < EventSunflowerModel.GetStartLevel()) return false;
        var lastEnd = EventSunflowerPref.FinishedTime;
        if (lastEnd == null) return true;
        bool isBreakOver = Now - lastEnd > EventSunflowerModel.GetDuration();
        return isBreakOver && LocalTime.Now.DayOfWeek == DayOfWeek.Thursday;
    }

    public static void StartEvent()
    {
        if (IsRunning) return;
        Run.Current.Note("Event Sunflowe: Active");
        var today = LocalTime.Now.Date;
        var end = LocalTime.At(today + EventSunflowerModel.GetDuration());
        EventSunflowerPref.Begin(LocalTime.At(today), end);

        // One notification tells the player about the new sunflower, and another one that the event ends soon.
        NotificationController.NotifIdSunflowerStart.Replace(NotificationHelper.CreateStartSunflower(Now.AddHours(3)));
        NotificationController.NotifIdSunflowerEnd.Replace(NotificationHelper.CreateEndSunflower(end.AddHours(-4)));

        WinEvents.StoreRunningEvents();
    }

    public static void FinishEvent()
    {
        Run.Current.Note("Event Sunflower: Finish Caled");
        EventSunflowerPref.Finish(IsFullyGrown);
        NotificationController.NotifIdSunflowerStart.Cancel();
        NotificationController.NotifIdSunflowerEnd.Cancel();
        WinEvents.StoreRunningEvents();
    }

    /// <summary>
    /// Called when the player has won a level. The sunflower grows. If it reaches a gift, the player is owed the gift's rewards.
    /// </summary>
    /// <returns>Null if the event isn't running.</returns>
    public static SunflowerWin? AddWin()
    {
        FinishIfOver();
        if (!IsRunning) return null;
        int wins = EventSunflowerPref.Wins + 1;
        EventSunflowerPref.Wins = wins;

        var reachedGift = SunflowerGift.All.FirstOrDefault(gift => gift.Wins == wins);
        if (reachedGift == null) return new(wins, Gift: null, GiftRewards: null);
        NotificationController.NotifIdSunflowerStart.Cancel();  // it announces the sunflower, which a player with a gift knows already
        var giftRewards = MainContainer.OwedRewards.Owe(source: new("Sunflower", "Sunflower"), reachedGift.Rewards);
        return new(wins, reachedGift, giftRewards);
    }

    public static void RequestToShowPopups() =>
        WinEvents.RequestGreeting(PopupName.SunflowerInfo, IsRunning, EventSunflowerPref.LastGreetingTimeKey);
}

/// <summary>
/// What a win has changed for the sunflower. The win dialog shows this record and not the stored state, because the event may have ended
/// meanwhile.
/// </summary>
/// <param name="Wins">The number of wins, including this one.</param>
/// <param name="Gift">The gift that the sunflower has reached with this win. Null if it reached none.</param>
/// <param name="GiftRewards">The rewards in that gift. Null if there is no gift.</param>
public sealed record SunflowerWin(int Wins, SunflowerGift? Gift, Debt? GiftRewards);
