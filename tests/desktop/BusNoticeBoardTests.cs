using System.Collections.Concurrent;
using System.Diagnostics;
using Tmds.DBus.Protocol;
using Wemble.Desktop;

namespace Wemble.Tests.Desktop;

/// <summary>These tests start their own message bus, so no notices appear on the developer's desktop.</summary>
public class BusNoticeBoardTests
{
    const string Name = "org.freedesktop.Notifications", Daemon = "/usr/bin/dbus-daemon";
    const uint Number = 41;

    static readonly Notice notice = new(1, "heart", "باغ", "tea & <cake>", default);

    sealed class NeedsABusAttribute : FactAttribute
    {
        public NeedsABusAttribute() => Skip = File.Exists(Daemon) ? null : "This machine has no program for a bus.";
    }

    sealed class Listener : IPathMethodHandler
    {
        public ConcurrentQueue<string> Heard { get; } = [];
        public string Path => "/org/freedesktop/Notifications";
        public bool HandlesChildPaths => false;

        public ValueTask HandleMethodAsync(MethodContext context)
        {
            var body = context.Request.GetBodyReader();
            if (context.Request.MemberAsString == "Notify")
            {
                _ = (body.ReadString(), body.ReadUInt32(), body.ReadString());
                var (title, text, _) = (body.ReadString(), body.ReadString(), body.ReadArrayOfString());
                Heard.Enqueue($"{title}|{text}|{body.ReadDictionaryOfStringToVariantValue()["category"].GetString()}");
            }
            else Heard.Enqueue($"close {body.ReadUInt32()}");
            using var reply = context.CreateReplyWriter("u");
            reply.WriteUInt32(Number);
            context.Reply(reply.CreateMessage());
            return default;
        }

        public void Click(DBusConnection bus)
        {
            using var signal = bus.GetMessageWriter();
            signal.WriteSignalHeader(null, Path, Name, "ActionInvoked", "us");
            signal.WriteUInt32(Number);
            signal.WriteString("default");
            bus.TrySendMessage(signal.CreateMessage());
        }
    }

    [NeedsABus]
    public async Task NoticeIsEscapedReportsAClickAndIsClosedOnce()
    {
        using var daemon = Process.Start(new ProcessStartInfo(Daemon, "--session --nofork --print-address") { RedirectStandardOutput = true,
            RedirectStandardError = true })!;
        try
        {
            string address = (await daemon.StandardOutput.ReadLineAsync())!;
            using var service = new DBusConnection(address);
            await service.ConnectAsync();
            var listener = new Listener();
            service.AddMethodHandler(listener);
            await service.RequestNameAsync(Name, RequestNameOptions.None);
            var clicked = new TaskCompletionSource();
            using var board = new BusNoticeBoard(address, clicked.SetResult, listener.Heard.Enqueue);

            board.Show(notice);
            await board.Calls;
            listener.Click(service);
            await clicked.Task.WaitAsync(TimeSpan.FromMinutes(1));
            board.Close(notice.Id);
            board.Close(notice.Id);
            await board.Calls;
            Assert.Equal(["باغ|tea &amp; &lt;cake&gt;|heart", $"close {Number}"], listener.Heard);
        }
        finally { daemon.Kill(); }
    }

    [Fact]
    public async Task MissingBusIsLoggedOnce()
    {
        List<string> log = [];
        using var board = new BusNoticeBoard(null, () => { }, log.Add);
        board.Show(notice);
        board.Show(notice);
        await board.Calls;
        Assert.Single(log);
    }
}
