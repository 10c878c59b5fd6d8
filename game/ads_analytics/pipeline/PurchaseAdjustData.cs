namespace Wemble.AdsAnalytics;

/// <summary>The page on which something is sold, and the product that is bought there.</summary>
public sealed record PurchaseAdjustData(PurchasePageName PageName, PurchasePageSource PageSource, PurchasePageType PageType)
{
    public string SkuName { get; init; } = "";
    public double ItemCost { get; init; }
}
