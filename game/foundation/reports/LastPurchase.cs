namespace Wemble.Foundation;

/// <summary>For the reports of goods that a purchase brings.</summary>
public sealed class LastPurchase
{
    string? sku;

    /// <summary>The store's name of what was bought last; null before the first purchase of this run.</summary>
    public static string? GetCurrentSkuBought() => Run.Current.Get<LastPurchase>().sku;
    public static void SetCurrentSkuBought(string? sku) => Run.Current.Get<LastPurchase>().sku = sku;
}
