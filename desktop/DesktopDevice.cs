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

    protected override bool Show(string address) => SDL3.SDL_OpenURL(address);
}
