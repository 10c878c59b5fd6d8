using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Wemble.LocalServices;

/// <summary>Answers the game on this machine with the files of a folder. No other machine can reach it.</summary>
public sealed class LocalServer : IDisposable
{
    readonly HttpListener listener = new();
    readonly string folder;

    /// <param name="folder">Null: services, beside the program.</param>
    public LocalServer(string? folder = null)
    {
        this.folder = folder ?? Path.Combine(AppContext.BaseDirectory, "services");
        Address = $"http://127.0.0.1:{FreePort()}/";
        listener.Prefixes.Add(Address);
        listener.Start();
        _ = Task.Run(Serve);
    }

    public string Address { get; }

    static int FreePort()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }

    async Task Serve()
    {
        while (listener.IsListening)
        {
            HttpListenerContext context;
            try { context = await listener.GetContextAsync(); }
            catch (Exception e) when (e is HttpListenerException or ObjectDisposedException) { return; }  // the game has ended
            _ = Answer(context);
        }
    }

    async Task Answer(HttpListenerContext context)
    {
        try
        {
            using var request = new StreamReader(context.Request.InputStream, Encoding.UTF8);
            var reply = Reply.For(folder, context.Request.Url!.AbsolutePath).To(await request.ReadToEndAsync());
            if (reply.NeverComes) return;
            await Task.Delay(TimeSpan.FromSeconds(reply.delaySeconds), TimeProvider.System);
            context.Response.StatusCode = reply.status;
            context.Response.ContentType = "application/json";
            await context.Response.OutputStream.WriteAsync(Encoding.UTF8.GetBytes(reply.Text));
            context.Response.Close();
        }
        catch (Exception e)
        {
            Console.Error.WriteLine($"{context.Request.Url} was not answered: {e.Message}");
            context.Response.Abort();
        }
    }

    public void Dispose() => listener.Close();
}
