namespace Wemble.Online;

/// <summary>Downloads packs by their labels, and remembers which ones were downloaded.</summary>
public interface IDownloadableAssetDownloader : IService
{
    /// <summary>
    /// Downloads a pack. If the pack is already being downloaded, no second download begins, and only the first call's status shows the
    /// progress.
    /// </summary>
    Task<bool> Download(string label, DownloadStatus? status = null);

    /// <summary>How many bytes of the pack are missing. If none are, the pack is recorded as downloaded.</summary>
    /// <returns>Null if the server didn't answer.</returns>
    Task<long?> GetDownloadSize(string label);

    /// <summary>If the pack was downloaded and its files are still there, makes it available to the game.</summary>
    /// <returns>Whether the game can use the pack.</returns>
    bool IsLabelDownloadedCacheBase(string label);
}

public sealed class DownloadableAssetDownloader(Run run) : IDownloadableAssetDownloader
{
    internal const string Key = "downloaded_label_key";  // SAVE: don't change the name

    readonly Catalogue catalogue = run.Get<Catalogue>();
    readonly Dictionary<string, Task<bool>> currentDownloads = [];

    List<string> DownloadedLabels => RemoteEntry.Parse<List<string>>(run.Get<Prefs>().Text(Key, "[]")) ?? [];

    public Task<bool> Download(string label, DownloadStatus? status = null)
    {
        if (currentDownloads.GetValueOrDefault(label) is { IsCompleted: false } running) return running;
        var download = DownloadAndRecord(label, status ?? new());
        currentDownloads[label] = download;
        return download;
    }

    async Task<bool> DownloadAndRecord(string label, DownloadStatus status)
    {
        bool isDownloaded = await catalogue.Download(label, status);
        if (!isDownloaded) return false;
        CacheTheDownloadedLabel(label);
        return true;
    }

    public async Task<long?> GetDownloadSize(string label)
    {
        long? bytes = await catalogue.MissingBytes(label);
        if (bytes == 0) CacheTheDownloadedLabel(label);
        return bytes;
    }

    void CacheTheDownloadedLabel(string label)
    {
        run.Get<Prefs>().Set(Key, StoredJson.Write(DownloadedLabels.Union([label])));
        run.Get<Prefs>().Save();
    }

    public bool IsLabelDownloadedCacheBase(string label) => DownloadedLabels.Contains(label) && catalogue.TryToMount(label);
}
