using System.Globalization;
using Wemble.Host;

namespace Wemble.Offers;

/// <summary>How the player's subscription card stands. SAVE: the key names; dates are counts of ticks in local time.</summary>
public static class SubscriptionLogic
{
    const string ActiveKey = "subscription_card_active", StartKey = "subscription_card_activate", LastUseKey = "subscription_card_last_use";
    const int Days = 30;

    static Prefs Prefs => Run.Current.Get<Prefs>();
    static DateTime Now => Run.Current.Clock.Now.DateTime;

    /// <summary>The card runs. Whole days count, from the beginning of the first.</summary>
    public static bool CanBeClaim() => Prefs.Int(ActiveKey) == 1 && DayOf(StartKey) is { } first && (Now - first).TotalDays < Days;

    public static bool CanGetDailyReward() => CanBeClaim() && DayOf(LastUseKey) != Now.Date;

    static DateTime? DayOf(string key) =>
        long.TryParse(Prefs.Text(key), NumberStyles.None, CultureInfo.InvariantCulture, out long ticks) && ticks <= DateTime.MaxValue.Ticks ? new DateTime(ticks).Date : null;
}
