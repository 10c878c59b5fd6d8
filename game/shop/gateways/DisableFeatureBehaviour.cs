namespace Wemble.Shop;

/// <summary>Plugged into <see cref="ShopSockets.Disablers"/>.</summary>
public interface IFeatureDisabler
{
    FeaturesType FeatureType { get; }
    bool CheckIfNeedDisable();
    void Disable();
}

/// <summary>Asks a feature's disabler at the start of its scene whether the feature must be switched off.</summary>
public sealed class DisableFeatureBehaviour(FeaturesType type) : Component
{
    protected override void Started()
    {
        var disabler = Run.Get<ShopSockets>().Disablers.InOrder.FirstOrDefault(disabler => disabler.FeatureType == type)
            ?? throw new ArgumentOutOfRangeException(nameof(type), type, "This feature has plugged in no disabler.");
        if (disabler.CheckIfNeedDisable()) disabler.Disable();
    }
}
