namespace Wemble.Foundation;

/// <summary>Remembers the last bought product, for the reports of its goods.</summary>
public sealed class LastPurchase
{
    string? sku;

    /// <summary>The store's id of the last bought product. Null before the first purchase of this run.</summary>
    public static string? GetCurrentSkuBought() => Run.Current.Get<LastPurchase>().sku;
    public static void SetCurrentSkuBought(string? sku) => Run.Current.Get<LastPurchase>().sku = sku;
}
