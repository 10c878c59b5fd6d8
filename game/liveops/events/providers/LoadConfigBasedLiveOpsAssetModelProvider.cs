using Wemble.Foundation;
using Wemble.Online;

namespace Wemble.LiveOps.Providers;

/// <param name="load">Fetches the feature's pictures; null: they could not be had.</param>
public sealed class LoadConfigBasedLiveOpsAssetModelProvider<T>(Func<Task<T?>> load, T model) : ILiveOpsModelProvider where T : class, ILiveOpsAssetModel<T>
{
    public LoadConfigBasedLiveOpsAssetModelProvider(LoadConfig entry, T model) : this(() => Load(entry), model) { }

    static async Task<T?> Load(LoadConfig entry)
    {
        try { return (await DependencyInjector.Instance!.GetDependency<IAssetManagementService>()!.LoadAssetAsync<T>(entry)).Asset; }
        catch (IOException) { return null; }  // its pack did not come
    }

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
