using Wemble.Host;

namespace Wemble.Online;

public sealed record DayDownloadPackage(int startDay, int endDay);

/// <summary>The story's days as downloads.</summary>
public sealed record DayAssetRepository(int dayCount, List<DayDownloadPackage> downloadPackages)
{
    /// <summary>That of the requirement's pack, once it has come.</summary>
    public static DayAssetRepository Current => Run.Current.Get<Assets>().Load<DayAssetRepository>("data/Downloads/DayAssetRepository")!;

    public static string LabelOf(int day) => $"Day{day}";

    /// <summary>The day's package and one day ahead.</summary>
    /// <param name="fromTheFirst">For a player whose whole story has to be gone through again.</param>
    public List<string> GetListOfDayLabelsNeedToBeDownloaded(int currentDay, bool fromTheFirst)
    {
        var package = currentDay >= dayCount ? downloadPackages.LastOrDefault() : downloadPackages.Find(it => it.startDay <= currentDay && currentDay <= it.endDay);
        if (package == null) return [];
        int start = fromTheFirst ? 1 : package.startDay, end = Math.Min(package.endDay + 1, dayCount);
        return [.. Enumerable.Range(start, Math.Max(0, end - start + 1)).Select(LabelOf)];
    }
}
