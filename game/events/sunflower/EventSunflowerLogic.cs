using Wemble.Inventory;
using Wemble.Level;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Events;

/// <summary>A flower that grows with every win and bears three gifts on its way up.</summary>
public static class EventSunflowerLogic
{
    public const int SunflowerMaxLevel = 19;

    static bool IsRunning => EventSunflowerPref.IsSunflowerActive;
    static DateTimeOffset Now => Run.Current.Clock.Utc;

    public static TimeSpan TimeLeft => TimeUtil.TimeLeftUntil(EventSunflowerPref.FinishedTime);

    /// <summary>Ends one that is over, or starts one that is due; never inside a level.</summary>
    public static void CheckSunflowerState()
    {
        if (CoreContainer.LevelManager == null) EventSunflowerPref.Period.TryReopen();
        if (IsRunning) FinishIfOver();
        else if (CoreContainer.LevelManager == null && IsDue()) StartEvent();
    }

    public static void FinishIfOver()
    {
        if (IsRunning && (EventSunflowerPref.PassedLevels >= SunflowerMaxLevel || Now > EventSunflowerPref.FinishedTime)) FinishEvent();
    }

    /// <summary>The first one comes at once, the others on Thursdays, after a rest as long as they last.</summary>
    static bool IsDue() => MainContainer.MetaInventory.LastLevel >= EventSunflowerModel.GetStartLevel()
        && (EventSunflowerPref.FinishedTime is not { } last || Now - last > EventSunflowerModel.GetDuration() && LocalTime.Now.DayOfWeek == DayOfWeek.Thursday);

    public static void StartEvent()
    {
        if (IsRunning) return;
        Run.Current.Note("Event Sunflowe: Active");
        var today = LocalTime.Now.Date;
        var end = LocalTime.At(today + EventSunflowerModel.GetDuration());
        EventSunflowerPref.Begin(LocalTime.At(today), end);
        NotificationController.NotifIdSunflowerStart.Replace(NotificationHelper.CreateStartSunflower(Now.AddHours(3)));
        NotificationController.NotifIdSunflowerEnd.Replace(NotificationHelper.CreateEndSunflower(end.AddHours(-4)));
        WinEvents.ReportRunning();
    }

    public static void FinishEvent()
    {
        Run.Current.Note("Event Sunflower: Finish Caled");
        // A full-grown one bears nothing more, whatever the clock says.
        if (EventSunflowerPref.PassedLevels >= SunflowerMaxLevel) EventSunflowerPref.IsSunflowerActive = false;
        EventSunflowerPref.Finish();
        NotificationController.NotifIdSunflowerStart.Cancel();
        NotificationController.NotifIdSunflowerEnd.Cancel();
        WinEvents.ReportRunning();
    }

    /// <summary>A level is won: the flower grows, and a gift that it reaches is owed.</summary>
    /// <returns>Null: none is growing.</returns>
    public static SunflowerWin? AddWin()
    {
        FinishIfOver();
        if (!IsRunning) return null;
        int wins = ++EventSunflowerPref.PassedLevels;
        if (SunflowerGift.All.FirstOrDefault(gift => gift.Wins == wins) is not { } reached) return new(wins, null, null);
        NotificationController.NotifIdSunflowerStart.Cancel();
        return new(wins, reached, MainContainer.OwedRewards.Owe(new("Sunflower", "Sunflower"), reached.Rewards));
    }

    public static void RequestToShowPopups() => WinEvents.RequestGreeting(PopupName.SunflowerInfo, IsRunning, EventSunflowerPref.LastTimeShownKey);
}

/// <summary>What a win did to the flower. The win's steps go by this, whatever has become of the event since.</summary>
/// <param name="Wins">With this one.</param>
public sealed record SunflowerWin(int Wins, SunflowerGift? Gift, Debt? Debt);
