using System.Globalization;

namespace Wemble.Offers;

/// <summary>SAVE: the key names; dates are counts of ticks in local time, "-1" for none.</summary>
static class SubscriptionPref
{
    const string ActiveKey = "subscription_card_active", StartKey = "subscription_card_activate", LastUseKey = "subscription_card_last_use";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static bool IsActive { get => Stored.Bool(ActiveKey); set => Stored.Set(ActiveKey, value); }

    public static DateTime? StartDate { get => Read(StartKey); set => Write(StartKey, value); }
    public static DateTime? LastUseDate { get => Read(LastUseKey); set => Write(LastUseKey, value); }

    static DateTime? Read(string key) =>
        long.TryParse(Prefs.Text(key), NumberStyles.None, CultureInfo.InvariantCulture, out long ticks) && ticks <= DateTime.MaxValue.Ticks ? new DateTime(ticks) : null;

    static void Write(string key, DateTime? date) => Stored.Set(key, (date?.Ticks ?? -1).ToString(CultureInfo.InvariantCulture));
}
