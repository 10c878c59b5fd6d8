namespace Wemble.Online;

public interface IDownloadableAssetDownloader : IService
{
    /// <summary>Two who ask for one label share the download; the first one's status follows it.</summary>
    Task<bool> Download(string label, DownloadStatus? status = null);

    /// <summary>A label that needs nothing is recorded.</summary>
    /// <returns>Null: the question failed.</returns>
    Task<long?> GetDownloadSize(string label);

    /// <summary>Recorded, and its files are still there: the content can be used.</summary>
    bool IsLabelDownloadedCacheBase(string label);
}

/// <summary>Downloads by label, and keeps the record of those that have come. SAVE: the key name.</summary>
public sealed class DownloadableAssetDownloader(Run run) : IDownloadableAssetDownloader
{
    const string Key = "downloaded_label_key";

    readonly Catalogue catalogue = run.Get<Catalogue>();
    readonly Dictionary<string, Task<bool>> underWay = [];

    List<string> DownloadedLabels => RemoteEntry.Parse<List<string>>(run.Get<Prefs>().Text(Key, "[]")) ?? [];

    public Task<bool> Download(string label, DownloadStatus? status = null) =>
        underWay.GetValueOrDefault(label) is { IsCompleted: false } running ? running : underWay[label] = Fetch(label, status ?? new());

    async Task<bool> Fetch(string label, DownloadStatus status)
    {
        if (!await catalogue.Download(label, status)) return false;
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
