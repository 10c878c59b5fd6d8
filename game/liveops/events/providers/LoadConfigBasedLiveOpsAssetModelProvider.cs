namespace Wemble.LiveOps.Providers;

/// <param name="load">Fetches the feature's pictures; null: they could not be had.</param>
public sealed class LoadConfigBasedLiveOpsAssetModelProvider<T>(Func<Task<T?>> load, T model) : ILiveOpsModelProvider where T : class, ILiveOpsAssetModel<T>
{
    public async Task<LiveOpsModelCollectionResult> CollectModelData()
    {
        if (await load() is not { } assets) return LiveOpsModelCollectionResult.NotFound;

        // A model that copies every member would copy its listeners away.
        var listeners = model.ModelChanged;
        model.SetData(assets);
        model.ModelChanged = listeners;
        listeners?.Invoke();
        return LiveOpsModelCollectionResult.Succeeded;
    }
}
