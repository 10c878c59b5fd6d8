namespace Wemble.AdsAnalytics;

/// <summary>Where something is sold, and what.</summary>
public sealed record PurchaseAdjustData(PurchasePageName PageName, PurchasePageSource PageSource, PurchasePageType PageType)
{
    public string SkuName { get; init; } = "";
    public double ItemCost { get; init; }
}
