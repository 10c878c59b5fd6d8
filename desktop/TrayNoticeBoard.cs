using System.Runtime.InteropServices;
using Wemble.Host;

namespace Wemble.Desktop;

/// <summary>
/// Shows notices beside the clock of Windows. Their icon stays until it is clicked, the notice is cancelled or the game ends: it also keeps
/// the notice in the system's list. Make it on the window's thread, which hears of the clicks.
/// </summary>
sealed unsafe partial class TrayNoticeBoard : INoticeBoard, IDisposable
{
    const uint Add = 0, Change = 1, Delete = 2, HasMessage = 1, HasIcon = 2, HasTip = 4, HasWords = 16;
    const uint Told = 0x8000 + 1, IconClicked = 0x202, WordsClicked = 0x405;
    const int Procedure = -4, Owner = -21, MessagesOnly = -3, ProgramsIcon = 32512;

    readonly Action clicked;
    readonly GCHandle self;
    readonly nint ear;
    Task calls = Task.CompletedTask;
    int? shown;

    public TrayNoticeBoard(Action clicked)
    {
        this.clicked = clicked;
        self = GCHandle.Alloc(this);
        ear = CreateWindow(0, "STATIC", "Wemble", 0, 0, 0, 0, 0, MessagesOnly, 0, 0, 0);
        SetWindowLong(ear, Owner, GCHandle.ToIntPtr(self));
        SetWindowLong(ear, Procedure, (nint)(delegate* unmanaged<nint, uint, nint, nint, nint>)&Hear);
    }

    public void Show(Notice notice)
    {
        uint how = shown == null ? Add : Change;
        shown = notice.Id;
        Ask(how, notice.Title, notice.Text);
    }

    public void Close(int id)
    {
        if (shown == id) TakeAway();
    }

    void TakeAway()
    {
        if (shown == null) return;
        shown = null;
        Ask(Delete, "", "");
    }

    /// <summary>On other threads, one after the other: a busy desktop lets its caller wait for seconds.</summary>
    void Ask(uint what, string title, string text) => calls = calls.ContinueWith(_ =>
    {
        var data = new NotifyIconData
        {
            Size = (uint)sizeof(NotifyIconData),
            Window = ear,
            Has = HasMessage | HasIcon | HasTip | HasWords,
            Message = Told,
            Icon = LoadIcon(GetModule(0), ProgramsIcon) is not 0 and var own ? own : LoadIcon(0, ProgramsIcon),
        };
        Put("Wemble", new(data.Tip, 128));
        Put(title, new(data.Title, 64));
        Put(text, new(data.Text, 256));
        NotifyIcon(what, &data);
    }, TaskScheduler.Default);

    /// <summary>As much as fits before the closing nought.</summary>
    static void Put(string words, Span<char> into) => words.AsSpan(0, Math.Min(words.Length, into.Length - 1)).CopyTo(into);

    [UnmanagedCallersOnly]
    static nint Hear(nint window, uint message, nint first, nint second)
    {
        if (message != Told) return Usual(window, message, first, second);
        if (second is (nint)IconClicked or (nint)WordsClicked) ((TrayNoticeBoard)GCHandle.FromIntPtr(GetWindowLong(window, Owner)).Target!).Click();
        return 0;
    }

    void Click()
    {
        TakeAway();
        clicked();
    }

    public void Dispose()
    {
        TakeAway();
        calls.GetAwaiter().GetResult();
        DestroyWindow(ear);
        self.Free();
    }

    [StructLayout(LayoutKind.Sequential)]
    struct NotifyIconData
    {
        public uint Size;
        public nint Window;
        public uint Id, Has, Message;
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
    private static partial int NotifyIcon(uint what, NotifyIconData* data);

    [LibraryImport("user32", EntryPoint = "CreateWindowExW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial nint CreateWindow(uint look, string kind, string title, uint style, int x, int y, int width, int height, nint parent, nint menu, nint module, nint data);

    [LibraryImport("user32", EntryPoint = "DestroyWindow")]
    private static partial int DestroyWindow(nint window);

    [LibraryImport("user32", EntryPoint = "SetWindowLongPtrW")]
    private static partial nint SetWindowLong(nint window, int what, nint value);

    [LibraryImport("user32", EntryPoint = "GetWindowLongPtrW")]
    private static partial nint GetWindowLong(nint window, int what);

    [LibraryImport("user32", EntryPoint = "DefWindowProcW")]
    private static partial nint Usual(nint window, uint message, nint first, nint second);

    [LibraryImport("user32", EntryPoint = "LoadIconW")]
    private static partial nint LoadIcon(nint module, nint name);

    [LibraryImport("kernel32", EntryPoint = "GetModuleHandleW")]
    private static partial nint GetModule(nint name);
}
