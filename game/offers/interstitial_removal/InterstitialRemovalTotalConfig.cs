using Wemble.Inventory;

namespace Wemble.Offers;

/// <summary>content/data/InterstitialRemoval/.</summary>
public sealed class InterstitialRemovalTotalConfig : CachingAbTestable<InterstitialRemovalTotalConfig>
{
    public List<InterstitialRemovalConfig> Configs = [];

    public override string GetKey() => "interstitial-removal-config-key";
}

/// <summary>The package of one segment.</summary>
public sealed class InterstitialRemovalConfig
{
    public int segmentId;
    public bool isActive;
    public int minLevel;
    public List<RewardItem> rewards = [];
    public string sku = "";

    /// <summary>In toman.</summary>
    public int price;

    /// <summary>It greets the player on levels that are multiples of this.</summary>
    public int showRate;
}
