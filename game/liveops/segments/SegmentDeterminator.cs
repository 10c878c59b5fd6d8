using Wemble.Ui;

namespace Wemble.LiveOps;

/// <summary>The player's segment, by which features pick their configuration. It is worked out once a run.</summary>
public static class SegmentDeterminator
{
    const int NonPayerOfVersion1 = 10, PayerOfVersion1 = 11;

    sealed class State
    {
        public TotalSegmentationConfig? Config;
        public int? Id;

        /// <summary>Stands when a later search finds none.</summary>
        public int LastFound;
    }

    static State Now => Run.Current.Get<State>();

    public static TotalSegmentationConfig Config => Now.Config ??= Run.Current.Get<Assets>()
        .Load<TotalSegmentationConfig>($"data/Segments/{TranslationUtil.GetLanguageForCodeUsage()}/TotalSegmentConfig")!.TryToGetConfigFromAbTestRepo();

    public static int GetSegmentID() => Now.Id ??= Determine();

    /// <summary>For a purchase that is to count before the next start.</summary>
    public static void DetermineSegmentId() => Now.Id = Determine();

    public static SegmentationDataModelV2? GetSegmentById(int id)
    {
        var segment = Config.segmentationConfigV2.segmentationDataModels.Find(known => known.id == id);
        if (segment == null) Run.Current.Note($"Cant Find Segment With Id: {id}");
        return segment;
    }

    static int Determine() => Config.activeSegmentVersion == SegmentVersions.Version2 ? Search(Config.segmentationConfigV2)
        : HasPaidWithin(TimeSpan.FromDays(Config.segmentationConfigV1.purchaseHistoryBoundInDays)) ? PayerOfVersion1 : NonPayerOfVersion1;

    static int Search(SegmentationConfigV2 config)
    {
        if (MainContainer.MetaInventory.LastLevel < config.segmentationActivateAfterLevel) return config.defaultSegmentId;

        var window = TimeSpan.FromDays(config.purchaseHistoryBoundInDays);
        bool hasPaid = HasPaidWithin(window);
        float average = PurchaseDataManager.FindAverage();
        int films = AdvertiseDataManager.FilterByTime(AdvertiseDataManager.GetAdvertiseList(), window).Count;
        var found = config.segmentationDataModels.FindLast(segment => hasPaid ? segment.TakesPayer(average) : segment.TakesViewer(films));
        return Now.LastFound = found?.id ?? Now.LastFound;
    }

    static bool HasPaidWithin(TimeSpan window) => PurchaseDataManager.FilterByTime(PurchaseDataManager.GetPurchaseList(), window).Count > 0;
}
