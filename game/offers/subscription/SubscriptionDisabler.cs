using Wemble.Shop;

namespace Wemble.Offers;

/// <summary>Could switch the subscription card off for payment gateways that can't sell it. At present all gateways can.</summary>
sealed class SubscriptionDisabler : IFeatureDisabler
{
    public FeaturesType FeatureType => FeaturesType.Subscription;

    public bool CheckIfNeedDisable() => false;
    public void Disable() => SubscriptionLogic.Config.isActive = false;
}
