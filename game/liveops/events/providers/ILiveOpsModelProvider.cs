namespace Wemble.LiveOps.Providers;

/// <summary>Fills one model and calls its <see cref="ILiveOpsModel.ModelChanged"/>.</summary>
public interface ILiveOpsModelProvider
{
    Task<LiveOpsModelCollectionResult> CollectModelData();
}

public enum LiveOpsModelCollectionFailReason { None = 0, NoInternet = 1, NotFound = 2 }

public readonly record struct LiveOpsModelCollectionResult(bool IsSucceed, LiveOpsModelCollectionFailReason FailReason = LiveOpsModelCollectionFailReason.None)
{
    public static LiveOpsModelCollectionResult Succeeded => new(true);
    public static LiveOpsModelCollectionResult NotFound => new(false, LiveOpsModelCollectionFailReason.NotFound);

    internal static LiveOpsModelCollectionResult Unanswered(EventAnswer answer) =>
        new(false, answer.IsSwitchedOff ? LiveOpsModelCollectionFailReason.None : LiveOpsModelCollectionFailReason.NoInternet);
}
