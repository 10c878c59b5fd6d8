using Wemble.Meta;

namespace Wemble.Events;

/// <summary>What the streak and the sunflower do alike.</summary>
static class WinEvents
{
    static readonly TimeSpan betweenGreetings = TimeSpan.FromHours(12);

    public static void ReportRunning() => EventInfoPref.UpdateEvent(EventSunflowerPref.IsSunflowerActive, HotStreakPref.IsActive, PiggyBankPrefs.IsActive);

    /// <summary>An event that runs greets the player twice a day at most; one that doesn't takes its greeting back.</summary>
    public static void RequestGreeting(PopupName name, bool isRunning, string lastTimeKey)
    {
        if (isRunning) MetaPopupWrapper.RequestToShowPopup(name, betweenGreetings, lastTimeKey);
        else MetaPopupWrapper.RemoveRequestedPopup($"{name}");
    }
}
