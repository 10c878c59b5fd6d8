namespace Wemble.LiveOps;

/// <summary>Version 1 only checks whether the player has lately paid. Version 2 also compares prices and counts videos.</summary>
public enum SegmentVersions { Version1 = 0, Version2 = 1 }

/// <summary>"Converted" players have lately bought something with real money.</summary>
public enum SegmentationType { Converted = 0, NonConverted = 1, Default = 2 }

/// <summary>
/// How players are sorted into segments, see <see cref="SegmentDeterminator"/>. It is read from content/data/Segments, unless the server
/// has sent another one.
/// </summary>
public sealed class TotalSegmentationConfig : CachingAbTestable<TotalSegmentationConfig>
{
    public SegmentVersions activeSegmentVersion;
    public SegmentationConfigV1 segmentationConfigV1 = new();
    public SegmentationConfigV2 segmentationConfigV2 = new();

    public override string GetKey() => "seg-config";
    protected override bool ConfigIsValid(TotalSegmentationConfig config) => Enum.IsDefined(config.activeSegmentVersion);
}

public sealed class SegmentationConfigV1
{
    [Duration] public int purchaseHistoryBoundInDays;
}

public sealed class SegmentationConfigV2
{
    public int segmentationActivateAfterLevel, defaultSegmentId;

    /// <summary>Purchases and videos that are older than this don't count.</summary>
    [Duration] public int purchaseHistoryBoundInDays;
    public List<SegmentationDataModelV2> segmentationDataModels = [];
}

/// <summary>
/// One segment, with the range of average prices or of watched videos that belongs to it. A maximum of -1 means no maximum.
/// </summary>
public sealed class SegmentationDataModelV2
{
    public int id;
    public SegmentationType segmentationType;
    public string segmentName = "";
    public int purchaseMinimumRange, purchaseMaximumRange, advertiseMinimumRange, advertiseMaximumRange;

    internal bool FitsPayer(float averagePrice) =>
        segmentationType == SegmentationType.Converted && IsInRange(averagePrice, purchaseMinimumRange, purchaseMaximumRange);

    internal bool FitsNonPayer(int videoCount) =>
        segmentationType == SegmentationType.NonConverted && IsInRange(videoCount, advertiseMinimumRange, advertiseMaximumRange);

    /// <param name="maximum">The first value above the range.</param>
    static bool IsInRange(float value, int minimum, int maximum) => value >= minimum && (maximum == -1 || value < maximum);
}
