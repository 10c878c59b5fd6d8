using System.Net;

namespace Wemble.LocalServices;

/// <summary>
/// Hands the game's requests to a server in the same process, without a network. Used by the server inside the game, and by simulated
/// games.
/// </summary>
public sealed class InProcessHandler : HttpMessageHandler
{
    readonly Func<Task<World>> openWorld;
    readonly TimeProvider clock;

    /// <summary>
    /// Whether a real server answers on the caller's thread too. Used by trials that restore their server from a backup.
    /// </summary>
    public bool AnswersOnCallersThread { get; init; }

    /// <summary>For a simulated server. It answers on the caller's thread, and uses the clock of the game that sends the request.</summary>
    public InProcessHandler(World world, TimeProvider clock) : this(() => Task.FromResult(world), clock) { }

    /// <summary>For a real server. It answers on other threads.</summary>
    /// <param name="openWorld">Called for each request. Returns the server when it has been opened.</param>
    public InProcessHandler(Func<Task<World>> openWorld, TimeProvider clock)
    {
        this.openWorld = openWorld;
        this.clock = clock;
    }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage message, CancellationToken cancel)
    {
        var request = Read(message);
        World world;
        try { world = await openWorld(); }
        catch (Exception e) { throw new HttpRequestException(HttpRequestError.ConnectionError, "The game's own server did not start.", e); }
        if (world.IsSimulated) world.ReceivedRequests.Add(request);
        var reply = await world.Faults.AnswerWithSimulatedFaults(request, () => Answer(world, request), clock, cancel);
        var response = new HttpResponseMessage((HttpStatusCode)reply.Status) { Content = new ByteArrayContent(reply.Body) };
        foreach (var (name, value) in reply.Headers.Append(("Content-Type", reply.ContentType)))
        {
            // Headers about the content have a collection of their own.
            bool isAdded = response.Headers.TryAddWithoutValidation(name, value);
            if (!isAdded) response.Content.Headers.TryAddWithoutValidation(name, value);
        }
        return response;
    }

    Task<Reply> Answer(World world, Request request)
    {
        if (!world.IsSimulated && !AnswersOnCallersThread) return Task.Run(() => Pipeline.Answer(world, request));
        if (world.IsSimulated) world.Clock = clock;  // games that share a simulated server can have different clocks
        return Task.FromResult(Pipeline.Answer(world, request));
    }

    static Request Read(HttpRequestMessage message)
    {
        using var body = new MemoryStream();
        message.Content?.CopyTo(body, null, default);
        var headers = message.Headers.NonValidated.ToDictionary(header => header.Key, header => header.Value.ToString(),
            StringComparer.OrdinalIgnoreCase);
        return new(message.Method.Method, Uri.UnescapeDataString(message.RequestUri!.AbsolutePath), message.RequestUri.Query,
            headers, body.ToArray());
    }
}
