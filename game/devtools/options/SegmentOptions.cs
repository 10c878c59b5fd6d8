using System.ComponentModel;
using System.ComponentModel.DataAnnotations;
using Wemble.AdsAnalytics;
using Wemble.LiveOps;

namespace Wemble.DevTools;

/// <summary>The histories that decide the player's segment. It lies here because it records the shop's products.</summary>
[Category("Segmentation")]
sealed class SegmentOptions(Run run)
{
    const int SamplePrice = 1000;

    [Option("Where the recorded purchase was made.")]
    public PurchaseOriginType Type { get; set; }

    [Option("Where the recorded film was watched.")]
    public VideoAdType VideoAdType { get; set; } = VideoAdType.Heart;

    [Option("Which of the shop's products: coins first, then bundles."), Range(1, 12)]
    public int StorePackages { get; set; }

    [Option("Writes the player's segment.")]
    public void GetSegmentID() => run.Note($"Segment ID = {SegmentDeterminator.GetSegmentID()}");

    [Option("Records a film at VideoAdType, watched now.")]
    public void RecordAdvertise() => AdvertiseDataManager.RecordAdvertise(VideoAdType);

    [Option("Records StorePackages as bought, from Type.")]
    public void RecordPurchase()
    {
        AdjustPref.FirstPurchaseCoinSended = true;
        if (Type == PurchaseOriginType.PiggyBank) PurchaseDataManager.RecordPurchase(Type, "piggy_bank_1", SamplePrice);
        else if (Type == PurchaseOriginType.SpecialOffer) PurchaseDataManager.RecordPurchase(Type, "special_new", SamplePrice);
        else RecordProduct([.. Shop.Catalogue.BuiltInProducts().OrderBy(product => product.isBundle)]);
    }

    void RecordProduct(List<Shop.ShopItemModel_V2> products)
    {
        int last = products.Count - 1;
        if (StorePackages - 1 > last) throw new FormatException($"Last Package found at index {last} Please decrement storePackages to {last}");
        if (products.ElementAtOrDefault(StorePackages - 1) is { } product) PurchaseDataManager.RecordPurchase(Type, product.MarketSku, product.price);
        else run.Note("Warning: nothing is recorded while StorePackages is 0.");
    }

    [Option("Writes the films that were watched.")]
    public void GetAdvertiseList() =>
        Write(AdvertiseDataManager.GetAdvertiseList().Select(film => $"Type : {film.AdType}\nDate : {film.Date}\n"), "Advertise List is Empty");

    [Option("Writes the purchases. A new game has a blank one.")]
    public void GetPurchaseList() => Write(PurchaseDataManager.GetPurchaseList().Select(purchase =>
        $"Type : {purchase.PurchaseOriginType}\nSku : {purchase.MarketSku}\nDate : {purchase.PurchaseDate}\nPrice : {purchase.PurchasePrice}\n"), "Purchase List is Empty");

    void Write(IEnumerable<string> entries, string none)
    {
        foreach (string entry in entries.DefaultIfEmpty(none)) run.Note(entry);
    }

    [Option("Forgets the purchases.")]
    public void ClearPurchaseData() => PurchaseDataManager.ClearPurchaseList();

    [Option("Forgets the films.")]
    public void ClearAdvertiseData() => AdvertiseDataManager.ClearAdvertiseList();

    [Option("Works the segment out anew; otherwise it holds until the next start.")]
    public void UpdateSegment() => SegmentDeterminator.DetermineSegmentId();

    [Option("Writes the segment, and the purchases and films that count for it.")]
    public void LogSegmentationStatus()
    {
        if (SegmentDeterminator.Config.activeSegmentVersion == SegmentVersions.Version2) WriteStatus(SegmentDeterminator.Config.segmentationConfigV2);
        else run.Note($"Segment Version = {SegmentVersions.Version1}");
    }

    void WriteStatus(SegmentationConfigV2 config)
    {
        int id = SegmentDeterminator.GetSegmentID();
        var bound = TimeSpan.FromDays(config.purchaseHistoryBoundInDays);
        var purchases = PurchaseDataManager.FilterByTime(PurchaseDataManager.GetPurchaseList(), bound);
        run.Note($"Segment Enable From Level = {config.segmentationActivateAfterLevel < MainContainer.MetaInventory.LastLevel}");
        run.Note($"SegmentId : {id}");
        run.Note($"Segment Type : {SegmentDeterminator.GetSegmentById(id)?.segmentationType}");
        run.Note($"purchaseList Count : {purchases.Count}");
        run.Note($"Purchase Average : {purchases.Sum(purchase => (float)purchase.PurchasePrice) / purchases.Count}");
        run.Note($"advertiseList Count : {AdvertiseDataManager.FilterByTime(AdvertiseDataManager.GetAdvertiseList(), bound).Count}");
    }
}
