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

    protected override bool Show(string address) => OperatingSystem.IsLinux() ? ShowOnLinux(address) : SDL3.SDL_OpenURL(address);

    /// <summary>The system's opener is always there, and says only as it ends that it has found no browser.</summary>
    bool ShowOnLinux(string address)
    {
        try
        {
            var opener = new Process { StartInfo = new("xdg-open", [address]), EnableRaisingEvents = true };
            opener.Exited += (_, _) =>
            {
                if (opener.ExitCode != 0) TellOpeningFailed(address);
                opener.Dispose();
            };
            return opener.Start();
        }
        catch (Win32Exception) { return false; }
    }
}
