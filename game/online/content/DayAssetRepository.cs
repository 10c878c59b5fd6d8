namespace Wemble.Online;

/// <summary>Days of the story that are downloaded together. Each day has a pack of its own.</summary>
public sealed record DayDownloadPackage(int startDay, int endDay);

/// <summary>Tells how many days the story has, and which of them are downloaded together.</summary>
public sealed record DayAssetRepository(int dayCount, List<DayDownloadPackage> downloadPackages)
{
    /// <summary>
    /// The list that comes with the game, or a newer one once the pack <see cref="OfflineContentReferenceContainer.downloadRequirement"/>
    /// is downloaded.
    /// </summary>
    public static DayAssetRepository Current => Run.Current.Get<Assets>().Load<DayAssetRepository>("data/Downloads/DayAssetRepository")!;

    public static string LabelOf(int day) => $"Day{day}";
}
