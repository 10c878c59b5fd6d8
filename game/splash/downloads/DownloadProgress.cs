using Wemble.Online;

namespace Wemble.Splash;

/// <summary>How far the download during the splash is: the number of the package, the megabytes and the percentage.</summary>
sealed class DownloadProgress
{
    /// <summary>The sizes of all packages, and of those that are complete, in bytes.</summary>
    List<long> packageSizes = [], completedSizes = [];
    DownloadStatus? current;
    long currentSize;

    /// <summary>Whether a package was completed since the player has started the download, or tried again.</summary>
    bool hasCompletedPackage;

    public bool HasBegun => packageSizes.Count > 0;

    /// <summary>Rounds each package to a tenth of a megabyte, so that the total matches the numbers that the player sees.</summary>
    public static double TotalMb(IEnumerable<long> bytes) => (double)bytes.Sum(size => Math.Round(size / 1000 / 1000m, 1));

    /// <param name="completed">The sizes of the packages that are on the device already.</param>
    public void Begin(List<long> packages, List<long> completed)
    {
        packageSizes = packages;
        completedSizes = completed;
        current = null;
        hasCompletedPackage = false;
    }

    /// <summary>Call it before a package is downloaded. The downloader writes its progress into the result.</summary>
    public DownloadStatus BeginPackage(long size)
    {
        currentSize = size;
        current = new();
        return current;
    }

    public void EndPackage()
    {
        completedSizes.Add(currentSize);
        current = null;
        hasCompletedPackage = true;
    }

    /// <summary>
    /// The downloaded bytes of each package. If an earlier try has downloaded a part of the current package, that part counts too.
    /// </summary>
    IEnumerable<long> DownloadedSizes
    {
        get
        {
            if (current == null || current.TotalByte <= 0) return completedSizes;
            long fromEarlierTry = Math.Max(0, currentSize - current.TotalByte);
            return completedSizes.Append(fromEarlierTry + current.DownloadedByte);
        }
    }

    public string PackageText => $"{Math.Min(completedSizes.Count + 1, packageSizes.Count)}/{packageSizes.Count}";
    public string VolumeText => $"{TotalMb(DownloadedSizes)}/{TotalMb(packageSizes)}Mb";

    public int Percent
    {
        get
        {
            // Show 0 until this try has downloaded something.
            if (!HasBegun) return 0;
            if (!hasCompletedPackage && current is { DownloadedByte: 0 }) return 0;

            // Very small packages are rounded to 0 megabytes. Count their bytes instead.
            double totalMb = TotalMb(packageSizes);
            double percent = totalMb > 0 ? TotalMb(DownloadedSizes) * 100 / totalMb : DownloadedSizes.Sum() * 100.0 / packageSizes.Sum();
            return (int)Math.Min(100, percent);
        }
    }
}
