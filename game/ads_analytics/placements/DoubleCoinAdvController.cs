namespace Wemble.AdsAnalytics;

/// <summary>The coins of a win once more.</summary>
public sealed class DoubleCoinAdvController() : BaseAdvController<DoubleCoinAdvConfig>(VideoAdType.DoubleCoin, "double_coin");

public sealed class DoubleCoinAdvConfig : BaseAdvConfig
{
    /// <summary>Part of the server's format; the sign always doubles.</summary>
    public int coinCoefficient = 2;
}
