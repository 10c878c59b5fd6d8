using Wemble.Meta;

namespace Wemble.Events;

/// <summary>Code that the hot streak and the sunflower share. Both are events that reward won levels.</summary>
static class WinEvents
{
    static readonly TimeSpan minTimeBetweenGreetings = TimeSpan.FromHours(12);

    /// <summary>Stores which of the sunflower, hot streak and piggy bank are running now.</summary>
    public static void StoreRunningEvents() =>
        EventInfoPref.UpdateEvent(EventSunflowerPref.IsSunflowerActive, HotStreakPref.IsActive, PiggyBankPrefs.IsActive);

    /// <summary>Requests the event's greeting, at most twice a day. If the event isn't running, an earlier request is withdrawn.</summary>
    /// <param name="lastTimeKey">The key under which the time of the last request is stored.</param>
    public static void RequestGreeting(PopupName name, bool isRunning, string lastTimeKey)
    {
        if (isRunning) MetaPopupWrapper.RequestToShowPopup(name, minTimeBetweenGreetings, lastTimeKey);
        else MetaPopupWrapper.RemoveRequestedPopup($"{name}");
    }
}
