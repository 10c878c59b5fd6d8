using Wemble.Online;

namespace Wemble.Splash;

/// <summary>The figures of the splash's download: which package, how many megabytes, what share.</summary>
sealed class DownloadProgress
{
    List<long> all = [], done = [];
    DownloadStatus? current;
    long currentSize;
    bool hasMoved;

    public bool HasBegun => all.Count > 0;

    /// <summary>Each package counts to one decimal.</summary>
    public static double TotalMb(IEnumerable<long> bytes) => (double)bytes.Sum(each => Math.Round(each / 1000 / 1000m, 1));

    public void Begin(List<long> packages, List<long> fetched) => (all, done, current, hasMoved) = (packages, fetched, null, false);

    public DownloadStatus Follow(long size)
    {
        currentSize = size;
        return current = new();
    }

    public void PackageDone()
    {
        done.Add(currentSize);
        (current, hasMoved) = (null, true);
    }

    /// <summary>What an earlier try has brought of the current one counts too.</summary>
    IEnumerable<long> Arrived => current is { TotalByte: > 0 } ? done.Append(Math.Max(0, currentSize - current.TotalByte) + current.DownloadedByte) : done;

    public string PackageText => $"{Math.Min(done.Count + 1, all.Count)}/{all.Count}";
    public string VolumeText => $"{TotalMb(Arrived)}/{TotalMb(all)}Mb";

    /// <summary>0 until this try has brought something; by bytes where the megabytes come to nothing.</summary>
    public int Percent => !HasBegun || (current is { DownloadedByte: 0 } && !hasMoved) ? 0
        : (int)Math.Min(100, TotalMb(all) > 0 ? TotalMb(Arrived) * 100 / TotalMb(all) : Arrived.Sum() * 100.0 / all.Sum());
}
