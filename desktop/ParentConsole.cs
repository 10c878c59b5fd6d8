using System.Runtime.InteropServices;

namespace Wemble.Desktop;

/// <summary>
/// The published game for Windows has no console of its own, because closing that would end the game. This class lets it write help and
/// error messages to the console from which it was started. It isn't used while the game is played, for the same reason.
/// </summary>
static partial class ParentConsole
{
    const int StandardOutput = -11, ParentProcess = -1, UnknownFileType = 0;

    /// <summary>Call it before the first text is written. If the output goes to a file or another program, it stays so.</summary>
    public static void Attach()
    {
        if (!OperatingSystem.IsWindows()) return;
        bool hasOutput = GetFileType(GetStdHandle(StandardOutput)) != UnknownFileType;
        if (!hasOutput) AttachConsole(ParentProcess);
    }

    [LibraryImport("kernel32")]
    private static partial nint GetStdHandle(int which);

    [LibraryImport("kernel32")]
    private static partial uint GetFileType(nint handle);

    [LibraryImport("kernel32")]
    private static partial int AttachConsole(int process);
}
