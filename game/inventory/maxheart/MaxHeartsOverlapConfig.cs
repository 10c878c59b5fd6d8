namespace Wemble.Inventory;

/// <summary>
/// Groups of features whose bonuses do not add up: the largest active one of each group counts. A feature in no group adds nothing.
/// </summary>
public sealed class MaxHeartsOverlapConfig
{
    public required FeaturesType[][] OverlappedFeatures { get; set; }
}
