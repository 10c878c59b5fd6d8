using System.Runtime.InteropServices;

namespace Wemble.Desktop;

/// <summary>What the program holds of the machine's memory beyond what it uses: both the runtime and, on Linux, the C library keep what is free.</summary>
static partial class ProcessMemory
{
    const int LeastSizeGivenBack = -3;  // M_MMAP_THRESHOLD
    const int SpareKept = -1;  // M_TRIM_THRESHOLD
    const int MostArenas = -8;  // M_ARENA_MAX

    /// <summary>
    /// Linux keeps freed memory for the program once it has seen it free blocks of some size, up to 32 MB. Pages of pictures are that
    /// large: without this a level holds a hundred megabytes of the map that was left.
    /// </summary>
    public static void Limit()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            SetOption(LeastSizeGivenBack, 1 << 18);
            // PERF: the first setting would leave this one at 128 KB, and a frame's small blocks would be fetched from the system anew each time.
            SetOption(SpareKept, 16 << 20);
            // Each thread would get a store of its own, and keeps what it once needed to read a page or to compile.
            SetOption(MostArenas, 2);
        }
        catch (EntryPointNotFoundException) { }  // other C libraries give back by themselves
    }

    /// <summary>Takes several frames.</summary>
    public static void TidyUp()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        GiveBack();
    }

    /// <summary>Beside the game: what large pages leave free between smaller blocks would add up over many films in one scene.</summary>
    public static void GiveBackSoon() => ThreadPool.QueueUserWorkItem(_ => GiveBack());

    static void GiveBack()
    {
        if (!OperatingSystem.IsLinux()) return;
        try { GiveBackFree(spare: 0); }
        catch (EntryPointNotFoundException) { }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int GiveBackFree(nint spare);
}
