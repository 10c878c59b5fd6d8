/*
 * Feeds the segmentation with test purchases and videos, and logs what it makes of them. Recorded
 * data goes to PurchaseDataManager and AdvertiseDataManager, and SegmentDeterminator supplies the
 * segment. A usual test records something, runs UpdateSegment and then reads
 * LogSegmentationStatus.
 */
using System.ComponentModel;
using System.ComponentModel.DataAnnotations;
using Wemble.AdsAnalytics;
using Wemble.LiveOps;

namespace Wemble.DevTools;

/// <summary>
/// Options for the player's segment: a group of players who pay about the same, or watch about as many videos. They are in this room
/// because they record products of the shop, which the segments' own room can't use.
/// </summary>
[Category("Segmentation")]
sealed class SegmentOptions(Run run)
{
    /// <summary>
    /// Used for the two products below that aren't looked up in the catalogue.
    /// </summary>
    const int SamplePrice = 1000;

    [Option("Where the player makes the purchase that RecordPurchase records.")]
    public PurchaseOriginType Type { get; set; }

    [Option("Where the player watches the video that RecordAdvertise records.")]
    public VideoAdType VideoAdType { get; set; } = VideoAdType.Heart;

    /// <summary>
    /// Stays 0, outside the range, until a developer enters a number; RecordChosenProduct treats
    /// that as no choice.
    /// </summary>
    [Option("The number of the bought product in the shop's list. Coins come first, then bundles."), Range(1, 12)]
    public int StorePackages { get; set; }

    [Option("Writes the player's segment to the log.")]
    public void GetSegmentID() => run.Note($"Segment ID = {SegmentDeterminator.GetSegmentID()}");

    [Option("Records that the player has just watched a video at the place VideoAdType.")]
    public void RecordAdvertise() => AdvertiseDataManager.RecordAdvertise(VideoAdType);

    [Option("Records a purchase of the product StorePackages, at the place Type.")]
    public void RecordPurchase()
    {
        AdjustPref.FirstPurchaseCoinSended = true;  // stores that the player has bought something
        // These two origins have a fixed product, so StorePackages is ignored for them. For the
        // rest, false sorts before true and OrderBy is stable, so coins come before bundles and
        // each kind keeps its catalogue order.
        if (Type == PurchaseOriginType.PiggyBank) PurchaseDataManager.RecordPurchase(Type, "piggy_bank_1", SamplePrice);
        else if (Type == PurchaseOriginType.SpecialOffer) PurchaseDataManager.RecordPurchase(Type, "special_new", SamplePrice);
        else RecordChosenProduct([.. Shop.Catalogue.BuiltInProducts().OrderBy(product => product.isBundle)]);
    }

    /// <summary>Records a test purchase of the product whose number a developer has entered.</summary>
    void RecordChosenProduct(List<Shop.ShopItemModel_V2> products)
    {
        // With 4 coin packs and 6 bundles, number 5 becomes index 4, the first bundle.
        int productNumber = StorePackages;  // 1 is the first product
        int index = productNumber - 1;
        int lastIndex = products.Count - 1;
        // With 10 products the last index is 9, so number 11 gives index 10 and throws. In an
        // empty list the last index is -1, so number 1 throws too.
        if (index > lastIndex) throw ProductNotFound(lastIndex);
        // Reached with the unset 0, which gives index -1. It is only noted, not thrown.
        if (index < 0)
        {
            run.Note("Warning: nothing is recorded while StorePackages is 0.");
            return;
        }
        PurchaseDataManager.RecordPurchase(Type, products[index].MarketSku, products[index].price);
    }

    static FormatException ProductNotFound(int lastIndex) =>
        new($"Last Package found at index {lastIndex} Please decrement storePackages to {lastIndex}");

    [Option("Writes the watched videos to the log.")]
    public void GetAdvertiseList()
    {
        var videos = AdvertiseDataManager.GetAdvertiseList();
        WriteAll(videos.Select(video => $"Type : {video.AdType}\nDate : {video.Date}\n"), "Advertise List is Empty");
    }

    [Option("Writes the purchases to the log. A new game has one empty purchase.")]
    public void GetPurchaseList()
    {
        var entries = PurchaseDataManager.GetPurchaseList().Select(purchase =>
            $"Type : {purchase.PurchaseOriginType}\nSku : {purchase.MarketSku}\n"
            + $"Date : {purchase.PurchaseDate}\nPrice : {purchase.PurchasePrice}\n");
        WriteAll(entries, "Purchase List is Empty");
    }

    /// <summary>
    /// Writes one note per entry. For an empty sequence, DefaultIfEmpty supplies the given text as
    /// the sole entry, so the log always shows an answer.
    /// </summary>
    void WriteAll(IEnumerable<string> entries, string textIfEmpty)
    {
        foreach (string entry in entries.DefaultIfEmpty(textIfEmpty)) run.Note(entry);
    }

    [Option("Deletes the recorded purchases.")]
    public void ClearPurchaseData() => PurchaseDataManager.ClearPurchaseList();

    [Option("Deletes the recorded videos.")]
    public void ClearAdvertiseData() => AdvertiseDataManager.ClearAdvertiseList();

    /// <summary>
    /// The options above that record or delete data don't call this themselves.
    /// </summary>
    [Option("Determines the player's segment again, as at the start of the game.")]
    public void UpdateSegment() => SegmentDeterminator.DetermineSegmentId();

    [Option("Writes the segment to the log, with the purchases and videos that count for it.")]
    public void LogSegmentationStatus()
    {
        // The detailed status reads limits that are taken from the Version2 configuration, so
        // otherwise only the version is logged.
        if (SegmentDeterminator.Config.activeSegmentVersion == SegmentVersions.Version2)
            WriteStatus(SegmentDeterminator.Config.segmentationConfigV2);
        else run.Note($"Segment Version = {SegmentVersions.Version1}");
    }

    void WriteStatus(SegmentationConfigV2 config)
    {
        int id = SegmentDeterminator.GetSegmentID();
        // One period limits both lists: purchases here and videos in the last note.
        var period = TimeSpan.FromDays(config.purchaseHistoryBoundInDays);
        var purchases = PurchaseDataManager.FilterByTime(PurchaseDataManager.GetPurchaseList(), period);
        // The comparison is strict: with a limit of 20, LastLevel 20 gives False and 21 gives
        // True. The note below shows this result, not a level number.
        bool isSegmentationActive = config.segmentationActivateAfterLevel < MainContainer.MetaInventory.LastLevel;
        run.Note($"Segment Enable From Level = {isSegmentationActive}");
        run.Note($"SegmentId : {id}");
        // Without a segment for this ID, the text after the colon is empty.
        run.Note($"Segment Type : {SegmentDeterminator.GetSegmentById(id)?.segmentationType}");
        run.Note($"purchaseList Count : {purchases.Count}");
        // The float sum keeps fractions: prices of 1000 and 1501 average 1250.5. With no purchases
        // in the period, 0 divided by 0 gives NaN instead of an exception.
        run.Note($"Purchase Average : {purchases.Sum(purchase => (float)purchase.PurchasePrice) / purchases.Count}");
        run.Note($"advertiseList Count : {AdvertiseDataManager.FilterByTime(AdvertiseDataManager.GetAdvertiseList(), period).Count}");
    }
}
