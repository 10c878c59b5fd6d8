namespace Wemble.LiveOps;

/// <summary>Every purchase the player has made. The blank entry of a fresh game stays in front of them, and counts in the average.</summary>
public static class PurchaseDataManager
{
    sealed class Purchases() : History<PurchaseData>("purchase_list");

    static Purchases History => Run.Current.Get<Purchases>();

    public static List<PurchaseData> GetPurchaseList() => History.Read();
    public static void RecordPurchase(PurchaseData purchase) => History.Record(purchase);
    public static void ClearPurchaseList() => History.Clear();
    public static List<PurchaseData> FilterByTime(List<PurchaseData> list, TimeSpan timeBound) => Purchases.Within(list, timeBound);

    /// <summary>One made just now.</summary>
    public static void RecordPurchase(PurchaseOriginType origin, string sku, int price) =>
        RecordPurchase(new() { PurchaseOriginType = origin, PurchaseDate = Run.Current.Clock.Now, PurchasePrice = price, MarketSku = sku });

    /// <summary>Of all that are stored, however old.</summary>
    public static float FindAverage() => GetPurchaseList() is { Count: > 0 } all ? (float)all.Average(purchase => (double)purchase.PurchasePrice) : 0;
}
