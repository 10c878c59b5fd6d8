using System.Runtime.InteropServices;

namespace Wemble.Desktop;

/// <summary>Returns unused memory to the system. By themselves .NET and, on Linux, the C library keep much of it for later.</summary>
static partial class ProcessMemory
{
    // Options of mallopt, a function of the C library.
    const int MmapThreshold = -3, TrimThreshold = -1, ArenaMax = -8;

    const int KB = 1024, MB = 1024 * KB;

    /// <summary>
    /// Limits how much freed memory the C library of Linux keeps for later. By default, a hundred megabytes from the map's pictures would
    /// stay reserved during a level.
    /// </summary>
    public static void LimitUnusedMemory()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            // Return freed blocks of 256 KB and more.
            SetOption(MmapThreshold, 256 * KB);
            // PERF: keep up to 16 MB of smaller freed blocks. Otherwise the library would ask the system for memory in every frame.
            SetOption(TrimThreshold, 16 * MB);
            // By default each thread gets memory of its own and keeps it, even if it needed that only once, to read a large picture.
            SetOption(ArenaMax, 2);
        }
        catch (EntryPointNotFoundException) { }  // other C libraries don't keep freed memory
    }

    /// <summary>Collects garbage and returns the memory to the system. This takes as long as several frames.</summary>
    public static void CollectGarbage()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        ReturnFreeMemory();
    }

    /// <summary>
    /// Returns free memory to the system on another thread. Otherwise gaps between blocks would add up when many pictures are loaded and
    /// freed.
    /// </summary>
    public static void ReturnFreeMemoryInBackground() => ThreadPool.QueueUserWorkItem(_ => ReturnFreeMemory());

    static void ReturnFreeMemory()
    {
        if (!OperatingSystem.IsLinux()) return;
        try { Trim(keptBytes: 0); }
        catch (EntryPointNotFoundException) { }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nint keptBytes);
}
