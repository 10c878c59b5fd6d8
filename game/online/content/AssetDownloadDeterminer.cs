namespace Wemble.Online;

/// <summary>Says which of the story's days have to be fetched, and whether the game may use what was.</summary>
public interface IAssetDownloadDeterminer : IService
{
    /// <summary>The day's package and one day ahead.</summary>
    /// <param name="fromTheFirst">For a player whose whole story has to be gone through again.</param>
    List<string> GetListOfDayLabelsNeedToBeDownloaded(DayAssetRepository days, int currentDay, bool fromTheFirst);

    bool CouldLoadOnlineContent(OfflineContentReferenceContainer offline);
}

sealed class AssetDownloadDeterminer(IDownloadableAssetDownloader downloader) : IAssetDownloadDeterminer
{
    public List<string> GetListOfDayLabelsNeedToBeDownloaded(DayAssetRepository days, int currentDay, bool fromTheFirst)
    {
        var package = currentDay >= days.dayCount ? days.downloadPackages.LastOrDefault() : days.downloadPackages.Find(it => it.startDay <= currentDay && currentDay <= it.endDay);
        return package == null ? [] : [.. LabelsOf(fromTheFirst ? 1 : package.startDay, Math.Min(package.endDay + 1, days.dayCount))];
    }

    public bool CouldLoadOnlineContent(OfflineContentReferenceContainer offline) =>
        LabelsOf(1, Math.Min(offline.offlineContentDay, DayAssetRepository.Current.dayCount)).Concat([offline.downloadRequirement, offline.repositories])
            .All(downloader.IsLabelDownloadedCacheBase);

    static IEnumerable<string> LabelsOf(int first, int last) => Enumerable.Range(first, Math.Max(0, last - first + 1)).Select(DayAssetRepository.LabelOf);
}
