using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Shop;

/// <summary>A subscription card also brings room for more hearts.</summary>
static class SubscriptionMaxHeart
{
    public static MaxHeartModel Make() => new(FeaturesType.Subscription, SubscriptionLogic.CanBeClaim(),
        LocalizationUtil.LoadConfigsBasedOnGameID<SubscriptionConfig>("SubscriptionCard/")[0].DailyMaxHeartAdd);
}
