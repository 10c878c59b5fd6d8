namespace Wemble.Shop;

/// <summary>
/// Switches a feature off if it must not run, for example because the payment gateways can't sell it. The feature adds its disabler to
/// <see cref="ShopSockets.Disablers"/>.
/// </summary>
public interface IFeatureDisabler
{
    FeaturesType FeatureType { get; }
    bool CheckIfNeedDisable();
    void Disable();
}

/// <summary>Switches a feature off at the start of its scene, if the feature's <see cref="IFeatureDisabler"/> says so.</summary>
public sealed class DisableFeatureBehaviour(FeaturesType type) : Component
{
    protected override void Started()
    {
        var disabler = Run.Get<ShopSockets>().Disablers.InOrder.FirstOrDefault(disabler => disabler.FeatureType == type)
            ?? throw new ArgumentOutOfRangeException(nameof(type), type, "This feature has plugged in no disabler.");
        if (disabler.CheckIfNeedDisable()) disabler.Disable();
    }
}
