using System.Net;
using System.Security.Cryptography.X509Certificates;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;

namespace Wemble.LocalServices;

/// <summary>
/// Receives requests over the network: for a server that several players share, and for pages that the game opens in a browser.
/// </summary>
public sealed class NetworkListener : IDisposable
{
    readonly WebApplication app;
    readonly World world;
    readonly bool pagesOnly, isOnLoopback;

    /// <param name="listen">The address. Port 0 chooses any free port.</param>
    /// <param name="pagesOnly">Whether only pages for the browser are served.</param>
    public NetworkListener(World world, Uri listen, bool pagesOnly = false, X509Certificate2? certificate = null)
    {
        this.world = world;
        this.pagesOnly = pagesOnly;
        isOnLoopback = listen.IsLoopback;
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

        // Start the app on another thread. If it were started on this one, its callbacks would have to run here, but this thread waits
        // until the start is done.
        Task.Run(() => app.StartAsync()).GetAwaiter().GetResult();
        Address = new(app.Urls.First());
    }

    public Uri Address { get; }

    async Task Serve(HttpContext context)
    {
        // Against DNS rebinding: a foreign web page can reach this machine if its own domain name points to 127.0.0.1. So check the name.
        if (isOnLoopback)
        {
            bool isCalledAsLoopback = Uri.TryCreate($"http://{context.Request.Host}", UriKind.Absolute, out var host) && host.IsLoopback;
            if (!isCalledAsLoopback)
            {
                context.Response.StatusCode = 421;
                return;
            }
        }
        try
        {
            var request = await Read(context);
            var reply = await world.Faults.AnswerWithSimulatedFaults(
                request, () => Task.FromResult(Pipeline.Answer(world, request, pagesOnly)), TimeProvider.System, context.RequestAborted);
            var response = context.Response;
            response.StatusCode = reply.Status;
            response.ContentType = reply.ContentType;
            response.ContentLength = reply.Body.Length;
            foreach (var (name, value) in reply.Headers) response.Headers[name] = value;
            response.Headers.XContentTypeOptions = "nosniff";
            if (reply.Body.Length > 0) await response.Body.WriteAsync(reply.Body);
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException)
        {
            context.Abort();  // AnswerWithSimulatedFaults throws an HttpRequestException to simulate a lost connection
        }
    }

    static async Task<Request> Read(HttpContext context)
    {
        var received = context.Request;

        // Stop as soon as the body is too large. Pipeline.Answer then refuses the request.
        using var body = new MemoryStream();
        byte[] buffer = new byte[8192];
        while (body.Length <= Pipeline.MaxBodySize)
        {
            int count = await received.Body.ReadAsync(buffer);
            if (count == 0) break;
            body.Write(buffer, 0, count);
        }

        var headers = received.Headers.ToDictionary(header => header.Key, header => header.Value.ToString(),
            StringComparer.OrdinalIgnoreCase);
        var caller = context.Connection.RemoteIpAddress;
        bool isThisMachine = caller == null || IPAddress.IsLoopback(caller);
        return new(received.Method, received.Path.Value ?? "/", received.QueryString.Value ?? "", headers, body.ToArray())
        {
            Address = isThisMachine ? null : caller!.ToString(),  // null stands for this machine
        };
    }

    public void Dispose() => Task.Run(async () =>
    {
        await app.StopAsync(new CancellationToken(canceled: true));  // "canceled": don't wait for requests that are still running
        await app.DisposeAsync();
    }).GetAwaiter().GetResult();

    /// <summary>
    /// By default the web server handles the signals that end the process. But inside the game the game must handle them.
    /// </summary>
    sealed class NoSignals : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancel) => Task.CompletedTask;
        public Task StopAsync(CancellationToken cancel) => Task.CompletedTask;
    }
}
