namespace Wemble.AdsAnalytics;

/// <summary>An ad network that takes part in the mediation, with its settings and its health.</summary>
public sealed class AdMediationData(AdMediationConfigModel config, IAdMediation mediation)
{
    public AdvertiseServices ServiceName => config.MediationType;
    public IAdMediation Mediation => mediation;
    public int Weight => config.Weight;
    public float Timeout => config.Timeout;

    /// <summary>
    /// Health points. The network loses one with each failure, and isn't used any more when none is left. When no network is left, all come
    /// back with full health.
    /// </summary>
    public int Hp { get; internal set; } = config.Hp;
}
