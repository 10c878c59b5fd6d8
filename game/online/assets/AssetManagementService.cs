namespace Wemble.Online;

/// <summary>
/// Loads assets, by a key or by an entry that tells where the asset is. If the asset belongs to a pack, the pack is downloaded first. The
/// tasks throw if an asset can't be loaded.
/// </summary>
public interface IAssetManagementService : IService
{
    bool IsReadyToUse();

    /// <summary>
    /// Chooses whether keys mean the downloaded asset or the one that comes with the game. Both have entries in the repositories.
    /// </summary>
    void ShouldLoadOnlineContent(bool shouldLoadOnlineContent);

    /// <summary>Reads the lists of assets again. Must be called when the pack with the online list has been downloaded.</summary>
    void Initialize();

    Task<AssetTemplate<T>> LoadAssetAsync<T>(string key) where T : class;
    Task<AssetTemplate<T>> LoadAssetAsync<T>(LoadConfig entry) where T : class;

    /// <summary>
    /// For assets that the game doesn't need. If one can't be loaded, this returns null and writes the reason to the log.
    /// </summary>
    Task<T?> TryToLoadAsset<T>(LoadConfig entry) where T : class;

    /// <summary>Starts loading and returns at once. The asset may still be loading then.</summary>
    AssetTemplate<T> LoadAssetSync<T>(LoadConfig entry) where T : class;

    void UnloadLoadAsset(object asset);
    void UnloadAllAssets();
}

/// <summary>
/// Looks up the key in the list of downloaded assets and in the game's own list. If it is in neither, the asset comes from the function
/// that was given to <see cref="Provide"/> for its type. If there is no such function, the asset is the file with that name in
/// <see cref="Folder"/>.
/// </summary>
public sealed class AssetManagementService(Run run) : IAssetManagementService
{
    public const string Folder = "data/map";

    readonly Dictionary<Type, Func<string, object?>> providers = [];
    readonly HashSet<object> assetsToUnload = new(ReferenceEqualityComparer.Instance);
    OrderedDictionary<string, LoadConfig>? entries;
    string keySuffix = "_offline";

    public bool IsReadyToUse() => true;
    public void ShouldLoadOnlineContent(bool shouldLoadOnlineContent) => keySuffix = shouldLoadOnlineContent ? "_online" : "_offline";

    /// <summary>Sets a function that finds the assets of this type, so that they aren't read from files.</summary>
    /// <param name="find">Returns the asset with this key, or null if there is none.</param>
    public void Provide<T>(Func<string, T?> find) where T : class => providers[typeof(T)] = find;

    public void Initialize()
    {
        string packWithOnlineList = OfflineContentReferenceContainer.Current.repositories;
        bool hasOnlineList = run.Get<DownloadableAssetDownloader>().IsLabelDownloadedCacheBase(packWithOnlineList);
        SetLists(LoadList("Offline")!, hasOnlineList ? LoadList("Online") : null);
    }

    LoadRepository? LoadList(string kind) => run.Get<Assets>().Load<LoadRepository>($"data/Downloads/{kind}LoadRepository");

    internal void SetLists(LoadRepository offline, LoadRepository? online) => entries = LoadRepository.Merge(offline, online, run.Note);

    public async Task<AssetTemplate<T>> LoadAssetAsync<T>(string key) where T : class
    {
        if (entries == null) Initialize();
        // The lists may have a downloaded and a built-in version of an asset. The suffix chooses one.
        string keyWithSuffix = key.Contains(keySuffix, StringComparison.Ordinal) ? key : key + keySuffix;
        var entry = entries!.GetValueOrDefault(keyWithSuffix) ?? EntryForUnlistedAsset<T>(key);
        var template = await LoadAssetAsync<T>(entry);
        assetsToUnload.Add(template.Asset);
        return template;
    }

    /// <summary>An asset that is in neither list comes with the game.</summary>
    LoadConfig EntryForUnlistedAsset<T>(string key)
    {
        if (providers.TryGetValue(typeof(T), out var find)) return new(key) { directAsset = find(key) };
        return new(key, $"{Folder}/{key}");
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
        if (entry.label != null)
        {
            bool hasPack = await DownloadPack(entry.label, status);
            if (!hasPack) throw new IOException($"Failed to load asset: {entry.label}");
        }
        return (T?)entry.directAsset
            ?? run.Get<Assets>().Load<T>(entry.resourceAddress)
            ?? throw new KeyNotFoundException($"AssetManagement could not find the key: {entry.mainKey}");
    }

    /// <summary>Downloads the newest version of the pack. If that fails, an earlier version on this computer is used.</summary>
    async Task<bool> DownloadPack(string label, DownloadStatus status)
    {
        bool hasEarlierVersion = run.Get<Catalogue>().TryToMount(label);
        bool isDownloaded = await run.Get<DownloadableAssetDownloader>().Download(label, status);
        return isDownloaded || hasEarlierVersion;
    }

    public void UnloadLoadAsset(object asset)
    {
        if (!assetsToUnload.Remove(asset)) throw new AssetNotFound();
        run.Get<Assets>().Release(asset);
    }

    public void UnloadAllAssets() => assetsToUnload.ToList().ForEach(UnloadLoadAsset);
}
