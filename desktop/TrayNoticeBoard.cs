using System.Runtime.InteropServices;
using Wemble.Host;

namespace Wemble.Desktop;

/// <summary>
/// Shows notices on Windows, with an icon beside the clock. The icon stays until the player clicks it, the notice is cancelled or the game
/// ends, because Windows removes the notice from its list together with the icon. Create it on the thread of the game's window: only there
/// do the clicks arrive.
/// </summary>
sealed unsafe partial class TrayNoticeBoard : INoticeBoard, IDisposable
{
    const uint Add = 0, Modify = 1, Delete = 2;  // what Shell_NotifyIcon does
    const uint HasMessage = 1, HasIcon = 2, HasTip = 4, HasInfo = 16;  // which members of its data are set

    // The message that Windows sends to this class when something happens to the icon, and its values for clicks on the icon or the notice.
    const uint IconMessage = 0x8000 + 1, IconClicked = 0x202, NoticeClicked = 0x405;

    // In Windows these are called GWLP_WNDPROC, GWLP_USERDATA, HWND_MESSAGE and IDI_APPLICATION.
    const int WindowProcedure = -4, UserData = -21, MessageOnlyWindow = -3, ApplicationIcon = 32512;

    readonly Action clicked;

    /// <summary>A pointer to this object, for <see cref="OnMessage"/>, which must be static.</summary>
    readonly GCHandle self;

    /// <summary>An invisible window that receives the icon's messages.</summary>
    readonly nint messageWindow;
    Task iconUpdates = Task.CompletedTask;

    /// <summary>The id of the notice that is shown. Null if there is none.</summary>
    int? shownId;

    public TrayNoticeBoard(Action clicked)
    {
        this.clicked = clicked;
        self = GCHandle.Alloc(this);
        messageWindow = CreateWindow(0, "STATIC", "Wemble", 0, 0, 0, 0, 0, MessageOnlyWindow, 0, 0, 0);
        SetWindowLong(messageWindow, UserData, GCHandle.ToIntPtr(self));
        SetWindowLong(messageWindow, WindowProcedure, (nint)(delegate* unmanaged<nint, uint, nint, nint, nint>)&OnMessage);
    }

    public void Show(Notice notice)
    {
        uint action = shownId == null ? Add : Modify;
        shownId = notice.Id;
        UpdateIcon(action, notice.Title, notice.Text);
    }

    public void Close(int id)
    {
        if (shownId == id) RemoveIcon();
    }

    void RemoveIcon()
    {
        if (shownId == null) return;
        shownId = null;
        UpdateIcon(Delete, "", "");
    }

    /// <summary>
    /// Adds, changes or removes the icon on another thread, after all earlier changes. If the desktop is busy, this can take seconds.
    /// </summary>
    void UpdateIcon(uint action, string title, string text) => iconUpdates = iconUpdates.ContinueWith(_ =>
    {
        nint icon = LoadIcon(GetModule(0), ApplicationIcon);
        if (icon == 0) icon = LoadIcon(0, ApplicationIcon);  // the game has no icon of its own: use the usual one
        var data = new NotifyIconData
        {
            Size = (uint)sizeof(NotifyIconData),
            Window = messageWindow,
            SetMembers = HasMessage | HasIcon | HasTip | HasInfo,
            Message = IconMessage,
            Icon = icon,
        };
        CopyText("Wemble", new(data.Tip, 128));
        CopyText(title, new(data.Title, 64));
        CopyText(text, new(data.Text, 256));
        NotifyIcon(action, &data);
    }, TaskScheduler.Default);

    /// <summary>Copies as much of the text as there is room for. The last character must stay 0.</summary>
    static void CopyText(string text, Span<char> target) => text.AsSpan(0, Math.Min(text.Length, target.Length - 1)).CopyTo(target);

    [UnmanagedCallersOnly]
    static nint OnMessage(nint window, uint message, nint wParam, nint lParam)
    {
        if (message != IconMessage) return DefaultProcedure(window, message, wParam, lParam);
        bool isClick = lParam is (nint)IconClicked or (nint)NoticeClicked;
        if (isClick) ((TrayNoticeBoard)GCHandle.FromIntPtr(GetWindowLong(window, UserData)).Target!).OnClick();
        return 0;
    }

    void OnClick()
    {
        RemoveIcon();
        clicked();
    }

    public void Dispose()
    {
        RemoveIcon();
        iconUpdates.GetAwaiter().GetResult();
        DestroyWindow(messageWindow);
        self.Free();
    }

    [StructLayout(LayoutKind.Sequential)]
    struct NotifyIconData
    {
        public uint Size;
        public nint Window;
        public uint Id, SetMembers, Message;
        public nint Icon;
        public fixed char Tip[128];
        public uint State, StateMask;
        public fixed char Text[256];
        public uint Version;
        public fixed char Title[64];
        public uint TextKind;
        public Guid Guid;
        public nint TextIcon;
    }

    [LibraryImport("shell32", EntryPoint = "Shell_NotifyIconW")]
    private static partial int NotifyIcon(uint action, NotifyIconData* data);

    [LibraryImport("user32", EntryPoint = "CreateWindowExW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial nint CreateWindow(
        uint extendedStyle, string className, string title, uint style, int x, int y, int width, int height, nint parent, nint menu,
        nint module, nint data);

    [LibraryImport("user32", EntryPoint = "DestroyWindow")]
    private static partial int DestroyWindow(nint window);

    [LibraryImport("user32", EntryPoint = "SetWindowLongPtrW")]
    private static partial nint SetWindowLong(nint window, int index, nint value);

    [LibraryImport("user32", EntryPoint = "GetWindowLongPtrW")]
    private static partial nint GetWindowLong(nint window, int index);

    [LibraryImport("user32", EntryPoint = "DefWindowProcW")]
    private static partial nint DefaultProcedure(nint window, uint message, nint wParam, nint lParam);

    [LibraryImport("user32", EntryPoint = "LoadIconW")]
    private static partial nint LoadIcon(nint module, nint name);

    [LibraryImport("kernel32", EntryPoint = "GetModuleHandleW")]
    private static partial nint GetModule(nint name);
}
