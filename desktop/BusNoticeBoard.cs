using System.Collections.Concurrent;
using Tmds.DBus.Protocol;
using Wemble.Host;

namespace Wemble.Desktop;

/// <summary>
/// Shows notices on Linux, through the desktop's notification service on the session bus. All calls run on other threads, one after the
/// other, so that no frame has to wait. The connection is opened for the first notice.
/// </summary>
/// <param name="address">The address of the session bus. Null if there is none.</param>
/// <param name="clicked">Called on another thread when the player has clicked a notice.</param>
/// <param name="writeLog">Called on another thread with a line for the log.</param>
public sealed class BusNoticeBoard(string? address, Action clicked, Action<string> writeLog) : INoticeBoard, IDisposable
{
    const string Service = "org.freedesktop.Notifications";  // its interface has the same name
    const string Path = "/org/freedesktop/Notifications", ClickAction = "default";
    const int DefaultDuration = -1;

    /// <summary>Long enough for a busy computer, and for a service that the bus starts only when the first notice comes.</summary>
    static readonly TimeSpan timeout = TimeSpan.FromSeconds(25);

    /// <summary>The notices that are shown: the game's id, and the id that the service has given.</summary>
    readonly ConcurrentDictionary<int, uint> serviceIds = [];
    DBusConnection? bus;
    bool hasLoggedFailure;

    /// <summary>Ends when all calls so far are done or have failed.</summary>
    public Task Calls { get; private set; } = Task.CompletedTask;

    /// <summary>Returns the text for a button that does the same as a click. Some desktops show one.</summary>
    public Func<string> ButtonText { get; init; } = () => "Wemble";

    public void Show(Notice notice)
    {
        string buttonText = ButtonText();  // asked here, because other threads can't read the game's texts
        Queue(async () =>
        {
            bus ??= await Connect();
            var call = bus.CallMethodAsync(NotifyCall(bus, notice, buttonText), ReadNoticeId);
            serviceIds[notice.Id] = await call.WaitAsync(timeout);
        });
    }

    public void Close(int id) => Queue(async () =>
    {
        if (!serviceIds.TryRemove(id, out uint serviceId) || bus == null) return;
        await bus.CallMethodAsync(CloseCall(bus, serviceId)).WaitAsync(timeout);
    });

    /// <summary>The service's answer and its signals begin with the id that it has given to the notice.</summary>
    static uint ReadNoticeId(Message message, object? state) => message.GetBodyReader().ReadUInt32();

    /// <summary>Calls the service on another thread, after all earlier calls.</summary>
    void Queue(Func<Task> call)
    {
        var earlierCalls = Calls;
        Calls = Task.Run(async () =>
        {
            await earlierCalls;
            try { await call(); }
            catch (Exception e) when (e is not OutOfMemoryException) { OnFailure(e); }
        });
    }

    /// <summary>Closes the connection, so that the next notice opens a new one. Only the first failure is logged.</summary>
    void OnFailure(Exception error)
    {
        Dispose();
        if (!hasLoggedFailure) writeLog($"Reminders can't be shown: {error.Message}");
        hasLoggedFailure = true;
    }

    async Task<DBusConnection> Connect()
    {
        var connection = new DBusConnection(address ?? throw new InvalidOperationException("There is no session bus."));
        bus = connection;  // if connecting fails, OnFailure disposes of it
        await connection.ConnectAsync().AsTask().WaitAsync(timeout);
        // Ask to be told when a notice is clicked.
        await connection.WatchSignalAsync<uint>(null, Path, Service, "ActionInvoked", ReadNoticeId,
            OnAction, ObserverFlags.None, emitOnCapturedContext: false).AsTask().WaitAsync(timeout);
        return connection;
    }

    /// <summary>Called for the notices of all programs.</summary>
    void OnAction(Notification<uint> action)
    {
        if (action.HasValue && serviceIds.Values.Contains(action.Value)) clicked();
    }

    static MessageBuffer NotifyCall(DBusConnection bus, Notice notice, string buttonText)
    {
        const string valueTypes = "susssasa{sv}i";  // the types of the values below, in their order: s is a text, u a number, and so on
        using var call = bus.GetMessageWriter();
        call.WriteMethodCallHeader(Service, Path, Service, "Notify", valueTypes);
        call.WriteString("Wemble");
        call.WriteUInt32(0);  // replaces no other notice
        call.WriteString("");  // no icon
        call.WriteString(notice.Title);
        // The service reads the text as markup, but not the title.
        call.WriteString(notice.Text.Replace("&", "&amp;").Replace("<", "&lt;").Replace(">", "&gt;"));
        call.WriteArray(new[] { ClickAction, buttonText });  // one button: the ID of its action, and its text
        call.WriteDictionary(new Dictionary<string, VariantValue> { ["category"] = notice.Channel });
        call.WriteInt32(DefaultDuration);
        return call.CreateMessage();
    }

    static MessageBuffer CloseCall(DBusConnection bus, uint serviceId)
    {
        using var call = bus.GetMessageWriter();
        call.WriteMethodCallHeader(Service, Path, Service, "CloseNotification", "u");
        call.WriteUInt32(serviceId);
        return call.CreateMessage();
    }

    public void Dispose() => Interlocked.Exchange(ref bus, null)?.Dispose();
}
