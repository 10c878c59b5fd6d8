namespace Wemble.AdsAnalytics;

/// <summary>Which networks take part: content/data/AdService.</summary>
public sealed class AdServiceConfig : CachingAbTestable<AdServiceConfig>
{
    public List<AdMediationConfigModel>? Configs;

    public override string GetKey() => "ad-service-config-key";
}

public sealed class AdMediationConfigModel
{
    public AdvertiseServices MediationType;

    /// <summary>Its share in the draw of the order.</summary>
    public int Weight;

    /// <summary>It leaves the list at this many failures.</summary>
    public int Hp;

    /// <summary>Seconds that one request may take.</summary>
    public float Timeout;
}
