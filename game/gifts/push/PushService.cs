using System.Text.Json;

namespace Wemble.Gifts;

public sealed record PushMessage(string id, string from, Dictionary<string, string?>? data);

/// <summary>In place of a push service: the maker's server is asked for new messages, at the start and once a minute.</summary>
public sealed class PushService(Run run)
{
    static readonly TimeSpan between = TimeSpan.FromMinutes(1), longestWait = TimeSpan.FromSeconds(15);

    sealed record Subscribed(string? token);
    sealed record Fetched(PushMessage?[]? messages);

    string? token;

    /// <returns>False: it failed, and the log says why.</returns>
    public async Task<bool> Subscribe(string topic)
    {
        token = (await Ask<Subscribed>("push/subscribe", new { device = run.Get<Device>().Id, topic }))?.token;
        return token != null;
    }

    /// <summary>As long as the game runs.</summary>
    public async Task Listen(Action<PushMessage> received)
    {
        while (true)
        {
            foreach (var message in (await Ask<Fetched>("push/messages", new { token }))?.messages ?? [])
                if (message != null) received(message);
            await Task.Delay(between, run.Clock);
        }
    }

    async Task<T?> Ask<T>(string path, object body) where T : class
    {
        try { return StoredJson.Read<T>(await run.Get<Web>().PostJson(ServerAddresses.Of(path), JsonSerializer.Serialize(body), longestWait)); }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or JsonException)
        {
            run.Note($"{path} failed: {e.Message}");
            return null;
        }
    }
}
