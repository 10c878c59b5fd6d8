namespace Wemble.Online;

/// <summary>Decides which days of the story the player needs, and whether the downloaded ones can be used.</summary>
public interface IAssetDownloadDeterminer : IService
{
    /// <summary>The labels of the days that are downloaded together with the current day, and of the day after them.</summary>
    /// <param name="fromTheFirst">Also includes all earlier days.</param>
    List<string> GetListOfDayLabelsNeedToBeDownloaded(DayAssetRepository days, int currentDay, bool fromTheFirst);

    /// <summary>
    /// Whether the game can use downloaded days. It needs the packs that list the downloads, and a downloaded version of each day that
    /// comes with the game.
    /// </summary>
    bool CouldLoadOnlineContent(OfflineContentReferenceContainer offline);
}

sealed class AssetDownloadDeterminer(IDownloadableAssetDownloader downloader) : IAssetDownloadDeterminer
{
    public List<string> GetListOfDayLabelsNeedToBeDownloaded(DayAssetRepository days, int currentDay, bool fromTheFirst)
    {
        // From the last day on, the player needs the last package. After the story, the current day is even higher than the last day.
        var package = currentDay >= days.dayCount
            ? days.downloadPackages.LastOrDefault()
            : days.downloadPackages.Find(candidate => candidate.startDay <= currentDay && currentDay <= candidate.endDay);
        if (package == null) return [];
        int firstDay = fromTheFirst ? 1 : package.startDay;

        // Also the day after the package, so that the story can go on there without another download.
        int lastDay = Math.Min(package.endDay + 1, days.dayCount);
        return [.. LabelsOfDays(firstDay, lastDay)];
    }

    public bool CouldLoadOnlineContent(OfflineContentReferenceContainer offline)
    {
        int lastDay = Math.Min(offline.offlineContentDay, DayAssetRepository.Current.dayCount);
        return LabelsOfDays(1, lastDay).All(downloader.IsLabelDownloadedCacheBase)
            && downloader.IsLabelDownloadedCacheBase(offline.downloadRequirement)
            && downloader.IsLabelDownloadedCacheBase(offline.repositories);
    }

    static IEnumerable<string> LabelsOfDays(int first, int last) =>
        Enumerable.Range(first, Math.Max(0, last - first + 1)).Select(DayAssetRepository.LabelOf);
}
