namespace Wemble.LiveOps;

/// <summary>All purchases that the player has made with real money. The list begins with a blank entry.</summary>
public static class PurchaseDataManager
{
    sealed class Purchases() : History<PurchaseData>("purchase_list")
    {
        protected override List<PurchaseData> EntriesOfNewPlayer => [new()];
    }

    static Purchases History => Run.Current.Get<Purchases>();

    public static List<PurchaseData> GetPurchaseList() => History.Read();
    public static void ClearPurchaseList() => History.Clear();
    public static List<PurchaseData> FilterByTime(List<PurchaseData> list, TimeSpan timeBound) => Purchases.Within(list, timeBound);

    /// <summary>Records a purchase that the player has just made.</summary>
    public static void RecordPurchase(PurchaseOriginType origin, string sku, int price) =>
        RecordPurchase(new() { PurchaseOriginType = origin, PurchaseDate = Run.Current.Clock.Now, PurchasePrice = price, MarketSku = sku });

    public static void RecordPurchase(PurchaseData purchase) => History.Record(purchase);

    /// <summary>The average price of all recorded purchases, however old they are. The blank entry counts as a purchase for 0.</summary>
    public static float FindAverage()
    {
        var purchases = GetPurchaseList();
        if (purchases.Count == 0) return 0;
        return (float)purchases.Average(purchase => (double)purchase.PurchasePrice);
    }
}
