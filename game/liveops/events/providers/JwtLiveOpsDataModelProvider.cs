namespace Wemble.LiveOps.Providers;

public sealed class JwtLiveOpsDataModelProvider<T>(LiveOpsJwtDto reply, T model) : ILiveOpsModelProvider where T : class, ILiveOpsDataModel<T>
{
    public async Task<LiveOpsModelCollectionResult> CollectModelData()
    {
        var answer = await reply.Fetch(model.GetKey());
        if (answer.Entries == null) return LiveOpsModelCollectionResult.Unanswered(answer);
        if (answer.Active is not { } entry) return LiveOpsModelCollectionResult.NotFound;

        model.SetData(answer.Payload<T>(model.GetKey()));
        model.ID = entry.ID;
        model.ModelChanged?.Invoke();
        return LiveOpsModelCollectionResult.Succeeded;
    }
}
