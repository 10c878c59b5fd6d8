using Wemble.Inventory;

namespace Wemble.Offers;

/// <summary>
/// The packages that end the adverts between levels, one for each segment of players. From content/data/InterstitialRemoval/.
/// </summary>
public sealed class InterstitialRemovalTotalConfig : CachingAbTestable<InterstitialRemovalTotalConfig>
{
    public List<InterstitialRemovalConfig> Configs = [];

    public override string GetKey() => "interstitial-removal-config-key";
}

/// <summary>The package that ends the adverts between levels, for one segment of players.</summary>
public sealed class InterstitialRemovalConfig
{
    public int segmentId;
    public bool isActive;
    public int minLevel;
    public List<RewardItem> rewards = [];
    public string sku = "";

    /// <summary>In toman.</summary>
    public int price;

    /// <summary>The dialog greets the player at levels that are multiples of this.</summary>
    public int showRate;
}
