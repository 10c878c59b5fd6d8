namespace Wemble.Online;

/// <summary>Assets by key or by entry, from the game's own content or from a download. The tasks fail where an asset can't be had.</summary>
public interface IAssetManagementService : IService
{
    bool IsReadyToUse();

    /// <summary>Chooses between a key's entries "_online" and "_offline".</summary>
    void ShouldLoadOnlineContent(bool shouldLoadOnlineContent);

    /// <summary>Reads the repositories anew: the online one counts once its pack has come.</summary>
    void Initialize();

    Task<AssetTemplate<T>> LoadAssetAsync<T>(string key) where T : class;
    Task<AssetTemplate<T>> LoadAssetAsync<T>(LoadConfig entry) where T : class;

    /// <summary>For what the game can do without. Null, and a line in the log, where it can't be had.</summary>
    Task<T?> TryToLoadAsset<T>(LoadConfig entry) where T : class;

    /// <summary>Returns at once and never waits for the network: the template may still be loading.</summary>
    AssetTemplate<T> LoadAssetSync<T>(LoadConfig entry) where T : class;

    void UnloadLoadAsset(object asset);
    void UnloadAllAssets();
}

/// <summary>A key that no repository has means what is provided for its type, or the file of that name in <see cref="Folder"/>.</summary>
public sealed class AssetManagementService(Run run) : IAssetManagementService
{
    public const string Folder = "data/map";

    readonly Dictionary<Type, Func<string, object?>> makers = [];
    readonly HashSet<object> loadedByKey = new(ReferenceEqualityComparer.Instance);
    OrderedDictionary<string, LoadConfig>? repository;
    string suffix = "_offline";

    public bool IsReadyToUse() => true;
    public void ShouldLoadOnlineContent(bool shouldLoadOnlineContent) => suffix = shouldLoadOnlineContent ? "_online" : "_offline";

    /// <summary>Assets of this type are not read from a file. Null: no such key.</summary>
    public void Provide<T>(Func<string, T?> find) where T : class => makers[typeof(T)] = find;

    public void Initialize()
    {
        bool hasOnline = run.Get<DownloadableAssetDownloader>().IsLabelDownloadedCacheBase(OfflineContentReferenceContainer.Current.repositories);
        Use(Repository("Offline")!, hasOnline ? Repository("Online") : null);
    }

    LoadRepository? Repository(string kind) => run.Get<Assets>().Load<LoadRepository>($"data/Downloads/{kind}LoadRepository");

    internal void Use(LoadRepository offline, LoadRepository? online) => repository = LoadRepository.Merge(offline, online, run.Note);

    public async Task<AssetTemplate<T>> LoadAssetAsync<T>(string key) where T : class
    {
        if (repository == null) Initialize();
        var entry = repository!.GetValueOrDefault(key.Contains(suffix, StringComparison.Ordinal) ? key : key + suffix)
            ?? (makers.TryGetValue(typeof(T), out var find) ? new(key) { directAsset = find(key) } : new LoadConfig(key, $"{Folder}/{key}"));
        var template = await LoadAssetAsync<T>(entry);
        loadedByKey.Add(template.Asset);
        return template;
    }

    public async Task<AssetTemplate<T>> LoadAssetAsync<T>(LoadConfig entry) where T : class
    {
        var template = LoadAssetSync<T>(entry);
        await template.Loading;
        return template;
    }

    public async Task<T?> TryToLoadAsset<T>(LoadConfig entry) where T : class
    {
        try { return (await LoadAssetAsync<T>(entry)).Asset; }
        catch (Exception e) when (e is IOException or KeyNotFoundException)
        {
            run.Note($"The pack '{entry.label}' is not there: {e.Message}");
            return null;
        }
    }

    public AssetTemplate<T> LoadAssetSync<T>(LoadConfig entry) where T : class
    {
        var template = new AssetTemplate<T>();
        template.Loading = Load<T>(entry, template.Download);
        return template;
    }

    async Task<T> Load<T>(LoadConfig entry, DownloadStatus status) where T : class
    {
        if (entry.label is { } label && !await Bring(label, status)) throw new IOException($"Failed to load asset: {label}");
        return (T?)entry.directAsset ?? run.Get<Assets>().Load<T>(entry.resourceAddress) ?? throw new KeyNotFoundException($"AssetManagement could not find the key: {entry.mainKey}");
    }

    /// <summary>The server may have a newer pack than the one that is here. If that can't be had, this one will do.</summary>
    async Task<bool> Bring(string label, DownloadStatus status)
    {
        bool isHere = run.Get<Catalogue>().TryToMount(label);
        return await run.Get<DownloadableAssetDownloader>().Download(label, status) || isHere;
    }

    public void UnloadLoadAsset(object asset)
    {
        if (!loadedByKey.Remove(asset)) throw new AssetNotFound();
        run.Get<Assets>().Release(asset);
    }

    public void UnloadAllAssets() => loadedByKey.ToList().ForEach(UnloadLoadAsset);
}
