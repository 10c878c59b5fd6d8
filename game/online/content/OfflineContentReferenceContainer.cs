namespace Wemble.Online;

/// <summary>Which days ship with the game, and the labels that tell of the others.</summary>
public sealed class OfflineContentReferenceContainer
{
    public string downloadRequirement = "", repositories = "";
    public int offlineContentDay;

    /// <summary>For trying downloads: those labels are fetched anew at every start that looks for days.</summary>
    public bool shouldClearCache;
    public List<string> clearReferences = [];

    public static OfflineContentReferenceContainer Current => Run.Current.Get<Assets>().Load<OfflineContentReferenceContainer>("data/Downloads/OfflineContentReferenceContainer")!;

    /// <summary>A smaller game, to try the downloads with: the later days are hidden.</summary>
    public void ShipOnly(int days)
    {
        offlineContentDay = days;
        for (int day = days + 1; day <= DayAssetRepository.Current.dayCount; day++) Run.Current.Get<Catalogue>().Hide(DayAssetRepository.LabelOf(day));
    }

    public bool IsDayOnTheDevice(int day) =>
        day <= offlineContentDay || Run.Current.Get<DownloadableAssetDownloader>().IsLabelDownloadedCacheBase(DayAssetRepository.LabelOf(day));
}
