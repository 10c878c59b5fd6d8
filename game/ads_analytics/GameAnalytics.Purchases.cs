using Wemble.Host;

namespace Wemble.AdsAnalytics;

public static partial class GameAnalytics
{
    /// <summary>The store's name of what was bought last; null before the first purchase of this run.</summary>
    public static string? GetCurrentSkuBought() => Run.Current.Get<LastPurchase>().Sku;
    public static void SetCurrentSkuBought(string? sku) => Run.Current.Get<LastPurchase>().Sku = sku;

    sealed class LastPurchase
    {
        public string? Sku { get; set; }
    }
}
