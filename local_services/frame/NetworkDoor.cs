using System.Net;
using System.Security.Cryptography.X509Certificates;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;

namespace Wemble.LocalServices;

/// <summary>The way to a world over a socket: for the server alone, and for the pages that a browser opens.</summary>
public sealed class NetworkDoor : IDisposable
{
    readonly WebApplication app;
    readonly World world;
    readonly bool pagesOnly, isOnLoopback;

    /// <param name="listen">With port 0 any free one is taken.</param>
    public NetworkDoor(World world, Uri listen, bool pagesOnly = false, X509Certificate2? certificate = null)
    {
        (this.world, this.pagesOnly, isOnLoopback) = (world, pagesOnly, listen.IsLoopback);
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().UseUrls(listen.GetLeftPart(UriPartial.Authority)).ConfigureKestrel(kestrel =>
        {
            kestrel.AddServerHeader = false;
            if (certificate != null) kestrel.ConfigureHttpsDefaults(https => https.ServerCertificate = certificate);
        });
        if (certificate != null) builder.WebHost.UseKestrelHttpsConfiguration();
        builder.Services.AddSingleton<IHostLifetime, NoSignals>();
        app = builder.Build();
        app.Run(Serve);
        Task.Run(() => app.StartAsync()).GetAwaiter().GetResult();
        Address = new(app.Urls.First());
    }

    public Uri Address { get; }

    async Task Serve(HttpContext context)
    {
        // Any web page can reach loopback, under a name of its own that it has pointed here.
        if (isOnLoopback && !(Uri.TryCreate($"http://{context.Request.Host}", UriKind.Absolute, out var host) && host.IsLoopback))
        {
            context.Response.StatusCode = 421;
            return;
        }
        try
        {
            var request = await Read(context);
            var reply = await world.Faults.Around(request, () => Task.FromResult(Pipeline.Answer(world, request, pagesOnly)), TimeProvider.System, context.RequestAborted);
            (context.Response.StatusCode, context.Response.ContentType, context.Response.ContentLength) = (reply.Status, reply.ContentType, reply.Body.Length);
            foreach (var (name, value) in reply.Headers) context.Response.Headers[name] = value;
            context.Response.Headers.XContentTypeOptions = "nosniff";
            if (reply.Body.Length > 0) await context.Response.Body.WriteAsync(reply.Body);
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException) { context.Abort(); }
    }

    static async Task<Request> Read(HttpContext context)
    {
        var asked = context.Request;
        using var body = new MemoryStream();
        byte[] piece = new byte[8192];
        while (body.Length <= Pipeline.LargestBody && await asked.Body.ReadAsync(piece) is > 0 and int count) body.Write(piece, 0, count);
        var headers = asked.Headers.ToDictionary(header => header.Key, header => header.Value.ToString(), StringComparer.OrdinalIgnoreCase);
        var caller = context.Connection.RemoteIpAddress;
        return new(asked.Method, asked.Path.Value ?? "/", asked.QueryString.Value ?? "", headers, body.ToArray())
        {
            Address = caller == null || IPAddress.IsLoopback(caller) ? null : caller.ToString(),
        };
    }

    public void Dispose() => Task.Run(async () =>
    {
        await app.StopAsync(new CancellationToken(canceled: true));
        await app.DisposeAsync();
    }).GetAwaiter().GetResult();

    /// <summary>The usual lifetime takes the process's signals, and the game would no longer end by them.</summary>
    sealed class NoSignals : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancel) => Task.CompletedTask;
        public Task StopAsync(CancellationToken cancel) => Task.CompletedTask;
    }
}
