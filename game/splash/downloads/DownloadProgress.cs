using Wemble.Online;

namespace Wemble.Splash;

/// <summary>How far the download during the splash is. The splash shows the pack's number, the megabytes and the percentage.</summary>
sealed class DownloadProgress
{
    /// <summary>The sizes of all packs, and of those that are complete, in bytes.</summary>
    List<long> packSizes = [], completedSizes = [];

    /// <summary>Its total is what was still missing of the pack when the download began.</summary>
    DownloadStatus? currentDownload;
    long currentPackSize;

    /// <summary>Whether a pack was completed since the player has started the download, or tried again.</summary>
    bool hasCompletedPack;

    public bool HasBegun => packSizes.Count > 0;

    /// <summary>Rounds each pack to a tenth of a megabyte, so that the total matches the numbers that the player sees.</summary>
    public static double TotalMb(IEnumerable<long> bytes) => (double)bytes.Sum(size => Math.Round(size / 1000 / 1000m, 1));

    /// <param name="completed">The sizes of the packs that are on the device already.</param>
    public void Begin(List<long> packs, List<long> completed)
    {
        packSizes = packs;
        completedSizes = completed;
        currentDownload = null;
        hasCompletedPack = false;
    }

    /// <summary>Call it before a pack is downloaded. The downloader writes its progress into the result.</summary>
    public DownloadStatus BeginPack(long size)
    {
        currentPackSize = size;
        currentDownload = new();
        return currentDownload;
    }

    public void EndPack()
    {
        completedSizes.Add(currentPackSize);
        currentDownload = null;
        hasCompletedPack = true;
    }

    /// <summary>
    /// The downloaded bytes of each pack. If an earlier try has downloaded a part of the current pack, that part counts too.
    /// </summary>
    IEnumerable<long> DownloadedSizes
    {
        get
        {
            if (currentDownload == null || currentDownload.TotalByte <= 0) return completedSizes;
            long fromEarlierTry = Math.Max(0, currentPackSize - currentDownload.TotalByte);
            return completedSizes.Append(fromEarlierTry + currentDownload.DownloadedByte);
        }
    }

    public string PackText => $"{Math.Min(completedSizes.Count + 1, packSizes.Count)}/{packSizes.Count}";
    public string VolumeText => $"{TotalMb(DownloadedSizes)}/{TotalMb(packSizes)}Mb";

    public int Percent
    {
        get
        {
            // Show 0 until this try has downloaded something.
            if (!HasBegun) return 0;
            if (!hasCompletedPack && currentDownload is { DownloadedByte: 0 }) return 0;

            // Very small packs are rounded to 0 megabytes. Count their bytes instead.
            double totalMb = TotalMb(packSizes);
            double percent = totalMb > 0 ? TotalMb(DownloadedSizes) * 100 / totalMb : DownloadedSizes.Sum() * 100.0 / packSizes.Sum();
            return (int)Math.Min(100, percent);
        }
    }
}
