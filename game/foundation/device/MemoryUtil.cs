namespace Wemble.Foundation;

/// <summary>Measures how much of its reserved memory the game uses, and logs it. The map does this while it loads.</summary>
public static class MemoryUtil
{
    const double HighRatio = .8;

    /// <returns>From 0 to 1. 0 before the first garbage collection, because nothing is known until then.</returns>
    public static double GetMemoryAllocatedPercentage()
    {
        long reserved = GC.GetGCMemoryInfo().TotalCommittedBytes;
        if (reserved <= 0) return Report(0);
        long used = GC.GetTotalMemory(forceFullCollection: false);
        return Report(Math.Min(1, used / (double)reserved));
    }

    /// <summary>Logs the ratio, and returns it.</summary>
    internal static double Report(double ratio)
    {
        Run.Current.Note(ratio >= HighRatio ? $"AllocatedPercentage is above 0.8:{ratio}" : $"AllocatedPercentage:{ratio}");
        return ratio;
    }

    /// <summary>Logs the used memory, but doesn't wait: a map that waits for free memory might never open.</summary>
    public static Task WaitForMoreMemoryAllocationAsync()
    {
        GetMemoryAllocatedPercentage();
        return Task.CompletedTask;
    }

    public static IEnumerator<Wait> WaitForMoreMemoryAllocationRoutine()
    {
        GetMemoryAllocatedPercentage();
        yield break;
    }
}
