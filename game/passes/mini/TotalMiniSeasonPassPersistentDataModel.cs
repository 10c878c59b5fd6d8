using Wemble.LiveOps;

namespace Wemble.Passes;

/// <summary>All that is stored of the pass. SAVE: the names, here and below.</summary>
public sealed class TotalMiniSeasonPassPersistentDataModel
{
    public const string PersistentDataKey = "MiniSeasonPass_PersistentData";

    public MiniSeasonPassActivePersistentDataModel active = new();

    /// <summary>Ended passes by their keys.</summary>
    public Dictionary<string, MiniSeasonPassHistoryDataModel> History = [];
}

public sealed class MiniSeasonPassActivePersistentDataModel
{
    public bool isAssetReceived;
    public LiveOpsActivationModel ActivationModel = new();
    public MiniSeasonPassDataModel DataModel = new();
    public MiniSeasonPassProgressData ProgressData = new();
}

public sealed class MiniSeasonPassHistoryDataModel
{
    public int iD;
    public MiniSeasonPassProgressData progressData = new();

    /// <summary>For a payment that comes after the end.</summary>
    public MiniSeasonPassDataModel? definition;
}
