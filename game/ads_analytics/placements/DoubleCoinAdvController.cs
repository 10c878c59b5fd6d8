namespace Wemble.AdsAnalytics;

/// <summary>Offers a video after a win, which doubles the coins of the win.</summary>
public sealed class DoubleCoinAdvController() : BaseAdvController<DoubleCoinAdvConfig>(VideoAdType.DoubleCoin, "double_coin");

public sealed class DoubleCoinAdvConfig : BaseAdvConfig
{
    /// <summary>Not used: the coins are always doubled. The server's format contains it.</summary>
    public int coinCoefficient = 2;
}
