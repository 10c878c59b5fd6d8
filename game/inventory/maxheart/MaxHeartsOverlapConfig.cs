namespace Wemble.Inventory;

/// <summary>
/// Groups of features that raise the maximum of hearts. From each group only the largest active bonus counts. A feature that is in no
/// group adds nothing.
/// </summary>
public sealed class MaxHeartsOverlapConfig
{
    public required FeaturesType[][] OverlappedFeatures { get; set; }
}
