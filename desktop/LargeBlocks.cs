using System.Runtime.InteropServices;

namespace Wemble.Desktop;

/// <summary>
/// Linux keeps freed memory for the program once it has seen it free blocks of some size, up to 32 MB. Pages of pictures are that
/// large: without this a level holds a hundred megabytes of the map that was left.
/// </summary>
static partial class LargeBlocks
{
    const int LeastSizeGivenBack = -3;  // M_MMAP_THRESHOLD
    const int SpareKept = -1;  // M_TRIM_THRESHOLD

    public static void GiveBack()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            SetOption(LeastSizeGivenBack, 1 << 20);
            // PERF: the first setting would leave this one at 128 KB, and a frame's small blocks would be fetched from the system anew each time.
            SetOption(SpareKept, 16 << 20);
        }
        catch (EntryPointNotFoundException) { }  // other C libraries give back by themselves
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
