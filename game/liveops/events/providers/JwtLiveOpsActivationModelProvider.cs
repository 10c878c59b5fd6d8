namespace Wemble.LiveOps.Providers;

public sealed class JwtLiveOpsActivationModelProvider(LiveOpsJwtDto reply, ILiveOpsActivationModel model) : ILiveOpsModelProvider
{
    public async Task<LiveOpsModelCollectionResult> CollectModelData()
    {
        var answer = await reply.Fetch(model.GetKey());
        if (answer.Entries == null) return LiveOpsModelCollectionResult.Unanswered(answer);

        model.LiveOpsStatus = answer.Active == null ? LiveOpsStatus.Inactive : LiveOpsStatus.Active;
        if (answer.Active is { } entry)
        {
            model.PreActiveTime = entry.PreActiveTime;
            model.StartTime = entry.StartTime;
            model.EndJoinTime = entry.EndJoinTime;
            model.EndTime = entry.EndTime;
        }
        model.ModelChanged?.Invoke();
        return answer.Active == null ? LiveOpsModelCollectionResult.NotFound : LiveOpsModelCollectionResult.Succeeded;
    }
}
