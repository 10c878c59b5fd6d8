using System.Runtime.InteropServices;

namespace Wemble.Desktop;

/// <summary>
/// Published for Windows the game has no console, or one would open beside it and end it when closed. What it says instead of playing
/// still belongs on the console that it was started from; it never stays there, for the same reason.
/// </summary>
static partial class ParentConsole
{
    const int Output = -11, Parent = -1;

    /// <summary>Before the first word. An output that leads elsewhere stays.</summary>
    public static void Join()
    {
        if (OperatingSystem.IsWindows() && KindOf(Handle(Output)) == 0) Attach(Parent);
    }

    [LibraryImport("kernel32", EntryPoint = "GetStdHandle")]
    private static partial nint Handle(int which);

    [LibraryImport("kernel32", EntryPoint = "GetFileType")]
    private static partial uint KindOf(nint handle);

    [LibraryImport("kernel32", EntryPoint = "AttachConsole")]
    private static partial int Attach(int process);
}
