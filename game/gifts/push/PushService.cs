using System.Text.Json;

namespace Wemble.Gifts;

public sealed record PushMessage(string id, string from, Dictionary<string, string?>? data);

/// <summary>
/// Receives push messages. There is no real push service: the game asks its server for new messages at the start, and then once a minute.
/// </summary>
public sealed class PushService(Run run)
{
    static readonly TimeSpan pollInterval = TimeSpan.FromMinutes(1), requestTimeout = TimeSpan.FromSeconds(15);

    sealed record SubscribeReply(string? token);
    sealed record MessagesReply(PushMessage?[]? messages);

    /// <summary>The server sends it when the game subscribes. The game sends it back whenever it asks for new messages.</summary>
    string? token;

    /// <returns>Whether the server has sent a token.</returns>
    public async Task<bool> Subscribe(string topic)
    {
        var reply = await Post<SubscribeReply>("push/subscribe", new { device = run.Get<Device>().Id, topic });
        token = reply?.token;
        return token != null;
    }

    /// <summary>Passes on each new message, for as long as the game runs.</summary>
    public async Task Listen(Action<PushMessage> received)
    {
        while (true)
        {
            var reply = await Post<MessagesReply>("push/messages", new { token });
            foreach (var message in reply?.messages ?? [])
            {
                if (message != null) received(message);
            }
            await Task.Delay(pollInterval, run.Clock);
        }
    }

    /// <returns>Null if the request failed or the reply can't be read.</returns>
    async Task<T?> Post<T>(string path, object body) where T : class
    {
        try
        {
            string reply = await run.Get<Web>().PostJson(ServerAddresses.Of(path), JsonSerializer.Serialize(body), requestTimeout);
            return StoredJson.Read<T>(reply);
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or JsonException)
        {
            run.Note($"{path} failed: {e.Message}");
            return null;
        }
    }
}
