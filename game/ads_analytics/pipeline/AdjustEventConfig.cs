namespace Wemble.AdsAnalytics;

/// <summary>The token and the names of one event. Each event has its own file in content/data/AdjustEventConfigs.</summary>
public sealed class AdjustEventConfig
{
    public string token = "", activityType = "", activityName = "", featureName = "";

    /// <summary>For events about sponsors: whether the player gets a reward for opening the sponsor's link.</summary>
    public bool rewarded;

    /// <summary>The names of the items whose amounts the event reports.</summary>
    public string[] skuCurrencyItems = [];
}
