using System.Net;

namespace Wemble.LocalServices;

/// <summary>The way to a world without a socket: for the game's own server, and for simulated games.</summary>
public sealed class InnerDoor : HttpMessageHandler
{
    readonly Func<Task<World>> opened;
    readonly TimeProvider clock;

    /// <summary>Also a real world answers on the caller's thread: for simulated games whose server is restored from a backup.</summary>
    public bool AnswersAtOnce { get; init; }

    /// <summary>To a simulated world, on the caller's thread. The world goes by the clock of the game that asks.</summary>
    public InnerDoor(World world, TimeProvider clock) : this(() => Task.FromResult(world), clock) { }

    /// <summary>To a real one, which may still be opening. Its work is done on other threads.</summary>
    /// <param name="opened">Asked with each request.</param>
    public InnerDoor(Func<Task<World>> opened, TimeProvider clock) => (this.opened, this.clock) = (opened, clock);

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage message, CancellationToken cancel)
    {
        var request = Read(message);
        World world;
        try { world = await opened(); }
        catch (Exception e) { throw new HttpRequestException(HttpRequestError.ConnectionError, "The game's own server did not start.", e); }
        if (world.IsSimulated) world.Heard.Add(request);
        var reply = await world.Faults.Around(request, () => Answer(world, request), clock, cancel);
        var response = new HttpResponseMessage((HttpStatusCode)reply.Status) { Content = new ByteArrayContent(reply.Body) };
        foreach (var (name, value) in reply.Headers.Append(("Content-Type", reply.ContentType)))
            if (!response.Headers.TryAddWithoutValidation(name, value)) response.Content.Headers.TryAddWithoutValidation(name, value);
        return response;
    }

    Task<Reply> Answer(World world, Request request)
    {
        if (!world.IsSimulated && !AnswersAtOnce) return Task.Run(() => Pipeline.Answer(world, request));
        if (world.IsSimulated) world.Clock = clock;
        return Task.FromResult(Pipeline.Answer(world, request));
    }

    static Request Read(HttpRequestMessage message)
    {
        using var body = new MemoryStream();
        message.Content?.CopyTo(body, null, default);
        var headers = message.Headers.NonValidated.ToDictionary(header => header.Key, header => header.Value.ToString(), StringComparer.OrdinalIgnoreCase);
        return new(message.Method.Method, Uri.UnescapeDataString(message.RequestUri!.AbsolutePath), message.RequestUri.Query, headers, body.ToArray());
    }
}
