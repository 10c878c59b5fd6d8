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

    /// <summary>Linux and Wine always have an opener, which says only as it ends that it has found no browser.</summary>
    protected override bool Show(string address)
    {
        if (OperatingSystem.IsMacOS()) return SDL3.SDL_OpenURL(address);
        try
        {
            var opener = new Process { StartInfo = OperatingSystem.IsWindows() ? new(address) { UseShellExecute = true } : new("xdg-open", [address]), EnableRaisingEvents = true };
            opener.Exited += (_, _) =>
            {
                if (opener.ExitCode != 0) TellOpeningFailed(address);
                opener.Dispose();
            };
            opener.Start();  // false: a browser that runs already has taken it
            return true;
        }
        catch (Win32Exception) { return false; }
    }
}
