using Wemble.Meta;

namespace Wemble.Events;

/// <summary>What the streak and the sunflower do alike.</summary>
static class WinEvents
{
    static readonly TimeSpan betweenGreetings = TimeSpan.FromHours(12);

    public static void ReportRunning() => EventInfoPref.UpdateEvent(EventSunflowerPref.IsSunflowerActive, HotStreakPref.IsActive, PiggyBankPrefs.IsActive);

    /// <summary>An event that runs greets the player twice a day at most; one that doesn't takes its greeting back.</summary>
    /// <param name="lastTimeKey">Where the last request is stored.</param>
    public static void RequestGreeting(PopupName name, bool isRunning, string lastTimeKey)
    {
        var now = Run.Current.Clock.Utc;
        if (!isRunning) MetaPopupWrapper.RemoveRequestedPopup($"{name}");
        else if (Stored.Moment(lastTimeKey) is not { } last || now - last > betweenGreetings)
        {
            Stored.Set(lastTimeKey, now);
            MetaPopupWrapper.RequestToShowPopup(name);
        }
    }
}
