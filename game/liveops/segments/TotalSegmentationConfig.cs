namespace Wemble.LiveOps;

public enum SegmentVersions { Version1 = 0, Version2 = 1 }

public enum SegmentationType { Converted = 0, NonConverted = 1, Default = 2 }

/// <summary>How players are sorted into segments: content/data/Segments, or the server's.</summary>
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

    /// <summary>For purchases and films alike.</summary>
    [Duration] public int purchaseHistoryBoundInDays;
    public List<SegmentationDataModelV2> segmentationDataModels = [];
}

/// <summary>A range holds its minimum and not its maximum; a maximum of -1 is none.</summary>
public sealed class SegmentationDataModelV2
{
    public int id;
    public SegmentationType segmentationType;
    public string segmentName = "";
    public int purchaseMinimumRange, purchaseMaximumRange, advertiseMinimumRange, advertiseMaximumRange;

    internal bool TakesPayer(float average) => segmentationType == SegmentationType.Converted && IsIn(average, purchaseMinimumRange, purchaseMaximumRange);
    internal bool TakesViewer(int films) => segmentationType == SegmentationType.NonConverted && IsIn(films, advertiseMinimumRange, advertiseMaximumRange);

    static bool IsIn(float value, int minimum, int maximum) => value >= minimum && (maximum == -1 || value < maximum);
}
