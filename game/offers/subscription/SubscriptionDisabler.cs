using Wemble.Shop;

namespace Wemble.Offers;

/// <summary>Every gateway can sell the card, so nothing asks for this at present.</summary>
sealed class SubscriptionDisabler : IFeatureDisabler
{
    public FeaturesType FeatureType => FeaturesType.Subscription;

    public bool CheckIfNeedDisable() => false;
    public void Disable() => SubscriptionLogic.Config.isActive = false;
}
