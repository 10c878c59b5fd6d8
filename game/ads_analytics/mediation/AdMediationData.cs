namespace Wemble.AdsAnalytics;

/// <summary>A network in the mediation's lists.</summary>
public sealed class AdMediationData(AdMediationConfigModel config, IAdMediation mediation)
{
    public AdvertiseServices ServiceName => config.MediationType;
    public IAdMediation Mediation => mediation;
    public int Weight => config.Weight;
    public float Timeout => config.Timeout;

    /// <summary>Falls with each failure; only a refill raises it.</summary>
    public int Hp { get; internal set; } = config.Hp;
}
