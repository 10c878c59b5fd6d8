using Wemble.Foundation;
using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Offers;

/// <summary>A subscription card also brings room for more hearts.</summary>
static class SubscriptionMaxHeart
{
    public static MaxHeartModel Make() => new(FeaturesType.Subscription, SubscriptionLogic.CanBeClaim(),
        LocalizationUtil.LoadConfigsBasedOnGameID<SubscriptionConfig>("SubscriptionCard/")[0].DailyMaxHeartAdd);
}
