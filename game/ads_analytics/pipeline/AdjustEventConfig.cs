namespace Wemble.AdsAnalytics;

/// <summary>One event's token and names: content/data/AdjustEventConfigs.</summary>
public sealed class AdjustEventConfig
{
    public string token = "", activityType = "", activityName = "", featureName = "";

    /// <summary>A sponsor's surface pays for the visit.</summary>
    public bool rewarded;

    /// <summary>The names under which amounts are reported, from the first on.</summary>
    public string[] skuCurrencyItems = [];
}
