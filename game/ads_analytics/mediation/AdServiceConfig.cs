namespace Wemble.AdsAnalytics;

/// <summary>The ad networks that the game uses. It is read from content/data/AdService.</summary>
public sealed class AdServiceConfig : CachingAbTestable<AdServiceConfig>
{
    public List<AdMediationConfigModel>? Configs;

    public override string GetKey() => "ad-service-config-key";
}

public sealed class AdMediationConfigModel
{
    public AdvertiseServices MediationType;

    /// <summary>
    /// How likely this network is to come first when the order of the networks is drawn, compared with the weights of the others.
    /// </summary>
    public int Weight;

    /// <summary>After this many failures, the network isn't used any more until all networks have failed.</summary>
    public int Hp;

    /// <summary>How many seconds the network may take to load an advert.</summary>
    public float Timeout;
}
