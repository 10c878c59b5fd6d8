using Wemble.LiveOps;

namespace Wemble.Passes;

/// <summary>
/// The stored data of the current mini pass and of earlier ones. SAVE: don't change the names in this file, because saves use them.
/// </summary>
public sealed class TotalMiniSeasonPassPersistentDataModel
{
    public const string PersistentDataKey = "MiniSeasonPass_PersistentData";

    /// <summary>The current pass. It is also stored while it doesn't run, for example because the player's level is too low.</summary>
    public MiniSeasonPassActivePersistentDataModel active = new();

    /// <summary>The passes that are over, by <see cref="MiniSeasonPassDataModel.Key"/>.</summary>
    public Dictionary<string, MiniSeasonPassHistoryDataModel> History = [];

    /// <summary>Removes the current pass. The next one has the same pictures, so they still count as received.</summary>
    public void RemoveCurrentPass() => active = new() { isAssetReceived = active.isAssetReceived };
}

public sealed class MiniSeasonPassActivePersistentDataModel
{
    /// <summary>Whether the pass's pictures have been received.</summary>
    public bool isAssetReceived;
    public LiveOpsActivationModel ActivationModel = new();
    public MiniSeasonPassDataModel DataModel = new();
    public MiniSeasonPassProgressData ProgressData = new();
}

public sealed class MiniSeasonPassHistoryDataModel
{
    public int iD;
    public MiniSeasonPassProgressData progressData = new();

    /// <summary>Needed to give the premium gifts if a payment is confirmed after the end of the pass.</summary>
    public MiniSeasonPassDataModel? definition;
}
