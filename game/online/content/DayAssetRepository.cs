namespace Wemble.Online;

public sealed record DayDownloadPackage(int startDay, int endDay);

/// <summary>The story's days as downloads.</summary>
public sealed record DayAssetRepository(int dayCount, List<DayDownloadPackage> downloadPackages)
{
    /// <summary>That of the requirement's pack, once it has come.</summary>
    public static DayAssetRepository Current => Run.Current.Get<Assets>().Load<DayAssetRepository>("data/Downloads/DayAssetRepository")!;

    public static string LabelOf(int day) => $"Day{day}";
}
