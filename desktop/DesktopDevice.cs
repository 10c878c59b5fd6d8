using System.ComponentModel;
using System.Diagnostics;
using SDL;
using Wemble.Host;

namespace Wemble.Desktop;

/// <summary>The player's own clipboard, browser and mail program.</summary>
sealed class DesktopDevice(Run run) : Device(run)
{
    public override string Clipboard
    {
        get => SDL3.SDL_GetClipboardText() ?? "";
        set => SDL3.SDL_SetClipboardText(value);
    }

    /// <summary>
    /// Opens an address in the browser. On Linux and Wine a program of the system looks for a browser. If it finds none, its exit code says
    /// so, after this method has returned.
    /// </summary>
    protected override bool OpenWithSystem(string address)
    {
        if (OperatingSystem.IsMacOS()) return SDL3.SDL_OpenURL(address);
        try
        {
            ProcessStartInfo startInfo = OperatingSystem.IsWindows() ? new(address) { UseShellExecute = true } : new("xdg-open", [address]);
            var opener = new Process { StartInfo = startInfo, EnableRaisingEvents = true };
            opener.Exited += (_, _) =>
            {
                if (opener.ExitCode != 0) TellOpeningFailed(address);
                opener.Dispose();
            };
            opener.Start();  // it returns false if a running browser has opened the address, which is fine
            return true;
        }
        catch (Win32Exception) { return false; }
    }
}
