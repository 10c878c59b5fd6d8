namespace Wemble.Online;

/// <summary>Loads assets for callers that ask for the same one many times.</summary>
public interface IAssetLoaderController : IService
{
    /// <summary>Loads the asset only once. If that failed, the next call tries again.</summary>
    AssetTemplate<T> LoadAssetWithCache<T>(LoadConfig entry) where T : class;
}

sealed class AssetLoaderController(IAssetManagementService assets) : IAssetLoaderController
{
    readonly Dictionary<(Type, LoadConfig), object> templates = [];

    public AssetTemplate<T> LoadAssetWithCache<T>(LoadConfig entry) where T : class
    {
        var key = (typeof(T), entry);
        var known = (AssetTemplate<T>?)templates.GetValueOrDefault(key);
        if (known != null && known.LoadingStatus != LoadingStatus.LoadingFailed) return known;
        var template = assets.LoadAssetSync<T>(entry);
        templates[key] = template;
        return template;
    }
}
