namespace Wemble.Online;

/// <summary>For who asks for an entry again and again.</summary>
public interface IAssetLoaderController : IService
{
    /// <summary>The same template for the same entry, unless its load has failed.</summary>
    AssetTemplate<T> LoadAssetWithCache<T>(LoadConfig entry) where T : class;
}

sealed class AssetLoaderController(IAssetManagementService assets) : IAssetLoaderController
{
    readonly Dictionary<(Type, LoadConfig), object> templates = [];

    public AssetTemplate<T> LoadAssetWithCache<T>(LoadConfig entry) where T : class =>
        templates.GetValueOrDefault((typeof(T), entry)) is AssetTemplate<T> { LoadingStatus: not LoadingStatus.LoadingFailed } known
            ? known : (AssetTemplate<T>)(templates[(typeof(T), entry)] = assets.LoadAssetSync<T>(entry));
}
