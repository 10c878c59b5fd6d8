using System.Globalization;
using Wemble.Host;
using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Shop;

/// <summary>A subscription card also brings room for more hearts. SAVE: the key names; the start is a count of ticks in local time.</summary>
static class SubscriptionMaxHeart
{
    const string ActiveKey = "subscription_card_active", StartKey = "subscription_card_activate";
    const int Days = 30;

    public static MaxHeartModel Make() => new(FeaturesType.Subscription, IsRunning(),
        LocalizationUtil.LoadConfigsBasedOnGameID<SubscriptionConfig>("SubscriptionCard/")[0].DailyMaxHeartAdd);

    /// <summary>Whole days count, from the beginning of the first.</summary>
    static bool IsRunning()
    {
        var prefs = Run.Current.Get<Prefs>();
        return prefs.Int(ActiveKey) == 1
            && long.TryParse(prefs.Text(StartKey), NumberStyles.None, CultureInfo.InvariantCulture, out long ticks)
            && ticks < DateTime.MaxValue.AddDays(-Days).Ticks
            && new DateTime(ticks).Date.AddDays(Days) > Run.Current.Clock.Now.DateTime;
    }
}
