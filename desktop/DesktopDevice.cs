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

    /// <summary>Opens an address in the browser or the mail program.</summary>
    protected override bool OpenWithSystem(string address)
    {
        if (OperatingSystem.IsMacOS()) return SDL3.SDL_OpenURL(address);  // on a Mac, SDL knows at once whether opening has failed
        try
        {
            var startInfo = OperatingSystem.IsWindows()
                ? new ProcessStartInfo(address) { UseShellExecute = true }
                : new ProcessStartInfo("xdg-open", [address]);
            var opener = new Process { StartInfo = startInfo, EnableRaisingEvents = true };
            // On Linux and Wine, the opener looks for a browser after Start has returned. If there is none, its exit code isn't 0.
            opener.Exited += (_, _) =>
            {
                if (opener.ExitCode != 0) HandleOpeningFailure(address);
                opener.Dispose();
            };
            opener.Start();  // returns false if a running browser has opened the address, which is no failure
            return true;
        }
        catch (Win32Exception) { return false; }
    }
}
