using Wemble.Ui;

namespace Wemble.LiveOps;

/// <summary>
/// Finds the player's segment: a group of players who pay about the same, or watch about as many videos. Features choose their
/// configuration by it. The segment changes during a run only if <see cref="DetermineSegmentId"/> is called.
/// </summary>
public static class SegmentDeterminator
{
    // The ids of the two segments that version 1 knows.
    const int NonPayerOfVersion1 = 10, PayerOfVersion1 = 11;

    sealed class State
    {
        public TotalSegmentationConfig? Config;
        public int? Id;
        public int LastFittingId;
    }

    static State Current => Run.Current.Get<State>();

    public static TotalSegmentationConfig Config => Current.Config ??= LoadConfig();

    static TotalSegmentationConfig LoadConfig()
    {
        string path = $"data/Segments/{TranslationUtil.GetLanguageForCodeUsage()}/TotalSegmentConfig";
        return Run.Current.Get<Assets>().Load<TotalSegmentationConfig>(path)!.TryToGetConfigFromAbTestRepo();
    }

    public static int GetSegmentID() => Current.Id ??= FindSegmentId();

    /// <summary>Determines the segment again, so that a purchase counts before the next start of the game.</summary>
    public static void DetermineSegmentId() => Current.Id = FindSegmentId();

    public static SegmentationDataModelV2? GetSegmentById(int id)
    {
        var segment = Config.segmentationConfigV2.segmentationDataModels.Find(known => known.id == id);
        if (segment == null) Run.Current.Note($"Cant Find Segment With Id: {id}");
        return segment;
    }

    static int FindSegmentId()
    {
        if (Config.activeSegmentVersion == SegmentVersions.Version2) return FindByVersion2(Config.segmentationConfigV2);
        var period = TimeSpan.FromDays(Config.segmentationConfigV1.purchaseHistoryBoundInDays);
        return HasPaidWithin(period) ? PayerOfVersion1 : NonPayerOfVersion1;
    }

    static int FindByVersion2(SegmentationConfigV2 config)
    {
        if (MainContainer.MetaInventory.LastLevel < config.segmentationActivateAfterLevel) return config.defaultSegmentId;

        var period = TimeSpan.FromDays(config.purchaseHistoryBoundInDays);
        bool hasPaid = HasPaidWithin(period);
        float averagePrice = PurchaseDataManager.FindAverage();
        int videoCount = AdvertiseDataManager.FilterByTime(AdvertiseDataManager.GetAdvertiseList(), period).Count;

        // If several segments fit, the last one in the list counts.
        var found = config.segmentationDataModels.FindLast(segment =>
            hasPaid ? segment.FitsPayer(averagePrice) : segment.FitsNonPayer(videoCount));
        if (found != null) Current.LastFittingId = found.id;
        return Current.LastFittingId;  // if no segment fits now, the player stays in the last one that fitted
    }

    static bool HasPaidWithin(TimeSpan period) => PurchaseDataManager.FilterByTime(PurchaseDataManager.GetPurchaseList(), period).Count > 0;
}
