namespace Wemble.Online;

/// <summary>Tells which days of the story come with the game. The other days are downloaded.</summary>
public sealed class OfflineContentReferenceContainer
{
    /// <summary>The label of the pack with the list of days and the story's version.</summary>
    public string downloadRequirement = "";

    /// <summary>The label of the pack that lists where the assets are.</summary>
    public string repositories = "";

    /// <summary>The last day that comes with the game.</summary>
    public int offlineContentDay;

    /// <summary>
    /// For testing downloads: whether the packs in <see cref="clearReferences"/> are deleted and downloaded again at each start.
    /// </summary>
    public bool shouldClearCache;
    public List<string> clearReferences = [];

    public static OfflineContentReferenceContainer Current =>
        Run.Current.Get<Assets>().Load<OfflineContentReferenceContainer>("data/Downloads/OfflineContentReferenceContainer")!;

    /// <summary>Hides the days after this one, as if the game came without them. For testing downloads.</summary>
    public void HideDaysAfter(int lastDay)
    {
        offlineContentDay = lastDay;
        for (int day = lastDay + 1; day <= DayAssetRepository.Current.dayCount; day++)
            Run.Current.Get<Catalogue>().Hide(DayAssetRepository.LabelOf(day));
    }

    public bool IsDayOnTheDevice(int day)
    {
        if (day <= offlineContentDay) return true;
        return Run.Current.Get<DownloadableAssetDownloader>().IsLabelDownloadedCacheBase(DayAssetRepository.LabelOf(day));
    }
}
