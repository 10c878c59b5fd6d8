using System.Text;

namespace Wemble.Host;

/// <summary>Speaks to servers. Time-outs follow the run's clock; answers come back on the run's thread.</summary>
public sealed class Web(Run run) : IDisposable
{
    const int LargestAnswer = 16 << 20;

    HttpClient? client;
    bool isStandIn;

    /// <summary>Something answers in place of the network. The clock of a simulated run goes on then: nothing outside is awaited.</summary>
    public void Answer(HttpMessageHandler instead)
    {
        client?.Dispose();
        client = NewClient(instead);
        isStandIn = true;
    }

    static HttpClient NewClient(HttpMessageHandler handler) =>
        new(handler) { Timeout = Timeout.InfiniteTimeSpan, MaxResponseContentBufferSize = LargestAnswer };

    /// <exception cref="HttpRequestException">The server was not reached, or it answered with an error.</exception>
    /// <exception cref="OperationCanceledException">It did not answer in time.</exception>
    public async Task<string> PostJson(Uri address, string json, TimeSpan atMost)
    {
        using var limit = new CancellationTokenSource(atMost, run.Clock);
        // PERF: the first request of a process takes a while to get going, even where it is not awaited.
        return isStandIn ? await Post(address, json, limit.Token) : await run.Outside(Task.Run(() => Post(address, json, limit.Token)));
    }

    async Task<string> Post(Uri address, string json, CancellationToken limit)
    {
        client ??= NewClient(new SocketsHttpHandler());
        using var body = new StringContent(json, Encoding.UTF8, "application/json");
        using var answer = await client.PostAsync(address, body, limit);
        answer.EnsureSuccessStatusCode();
        return await answer.Content.ReadAsStringAsync(limit);
    }

    public void Dispose() => client?.Dispose();
}
