using System.Collections.Concurrent;
using Tmds.DBus.Protocol;
using Wemble.Host;

namespace Wemble.Desktop;

/// <summary>
/// Shows notices through the desktop's own service on the session bus. It connects for the first notice, and speaks on other
/// threads, one call after the other: no frame waits for it.
/// </summary>
/// <param name="address">Null: there is no bus.</param>
/// <param name="clicked">Like <paramref name="note"/>, called on another thread.</param>
public sealed class BusNoticeBoard(string? address, Action clicked, Action<string> note) : INoticeBoard, IDisposable
{
    const string Service = "org.freedesktop.Notifications", Path = "/org/freedesktop/Notifications", Click = "default";
    const int AsLongAsUsual = -1;

    static readonly TimeSpan patience = TimeSpan.FromSeconds(2);

    /// <summary>The service's number for each of ours.</summary>
    readonly ConcurrentDictionary<int, uint> shown = [];
    DBusConnection? bus;
    bool hasComplained;

    /// <summary>Ends when all that was asked for so far is done or has failed.</summary>
    public Task Calls { get; private set; } = Task.CompletedTask;

    /// <summary>For services that show the click as a button. Asked on the thread that shows a notice.</summary>
    public Func<string> ClickWords { get; init; } = () => "Wemble";

    public void Show(Notice notice)
    {
        string words = ClickWords();
        Queue(async () =>
        {
            bus ??= await Connect();
            shown[notice.Id] = await bus.CallMethodAsync(Notify(bus, notice, words), static (message, _) => message.GetBodyReader().ReadUInt32()).WaitAsync(patience);
        });
    }

    public void Close(int id) => Queue(async () =>
    {
        if (shown.TryRemove(id, out uint number) && bus != null) await bus.CallMethodAsync(CloseNotification(bus, number)).WaitAsync(patience);
    });

    void Queue(Func<Task> call)
    {
        var before = Calls;
        Calls = Task.Run(async () =>
        {
            await before;
            try { await call(); }
            catch (Exception e) when (e is not OutOfMemoryException) { GiveUp(e); }
        });
    }

    /// <summary>The next notice tries anew, but the log hears of it once.</summary>
    void GiveUp(Exception why)
    {
        Dispose();
        if (!hasComplained) note($"Reminders can't be shown: {why.Message}");
        hasComplained = true;
    }

    async Task<DBusConnection> Connect()
    {
        var made = bus = new DBusConnection(address ?? throw new InvalidOperationException("There is no session bus."));
        await made.ConnectAsync().AsTask().WaitAsync(patience);
        await made.WatchSignalAsync<uint>(null, Path, Service, "ActionInvoked", static (message, _) => message.GetBodyReader().ReadUInt32(),
            Heard, ObserverFlags.None, emitOnCapturedContext: false).AsTask().WaitAsync(patience);
        return made;
    }

    void Heard(Notification<uint> action)
    {
        if (action.HasValue && shown.Values.Contains(action.Value)) clicked();
    }

    static MessageBuffer Notify(DBusConnection bus, Notice notice, string clickWords)
    {
        using var call = bus.GetMessageWriter();
        call.WriteMethodCallHeader(Service, Path, Service, "Notify", "susssasa{sv}i");
        call.WriteString("Wemble");
        call.WriteUInt32(0);  // replaces none
        call.WriteString("");  // no icon
        call.WriteString(notice.Title);
        // The text is read as markup; the title is not.
        call.WriteString(notice.Text.Replace("&", "&amp;").Replace("<", "&lt;").Replace(">", "&gt;"));
        call.WriteArray(new[] { Click, clickWords });
        call.WriteDictionary(new Dictionary<string, VariantValue> { ["category"] = notice.Channel });
        call.WriteInt32(AsLongAsUsual);
        return call.CreateMessage();
    }

    static MessageBuffer CloseNotification(DBusConnection bus, uint number)
    {
        using var call = bus.GetMessageWriter();
        call.WriteMethodCallHeader(Service, Path, Service, "CloseNotification", "u");
        call.WriteUInt32(number);
        return call.CreateMessage();
    }

    public void Dispose() => Interlocked.Exchange(ref bus, null)?.Dispose();
}
