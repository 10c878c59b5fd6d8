namespace Wemble.Foundation;

/// <summary>How full the memory is that the game has taken: a line in the log for each element that the map loads.</summary>
public static class MemoryUtil
{
    const double Alarming = .8;

    public static double GetMemoryAllocatedPercentage()
    {
        long reserved = GC.GetGCMemoryInfo().TotalCommittedBytes;
        // Nothing is known before the first collection.
        return Report(reserved > 0 ? Math.Min(1, GC.GetTotalMemory(forceFullCollection: false) / (double)reserved) : 0);
    }

    internal static double Report(double ratio)
    {
        Run.Current.Note(ratio >= Alarming ? $"AllocatedPercentage is above 0.8:{ratio}" : $"AllocatedPercentage:{ratio}");
        return ratio;
    }

    /// <summary>Measures and lets everyone through: a map that waited for memory might never come up.</summary>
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
