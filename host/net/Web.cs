using System.Net;
using System.Text;

namespace Wemble.Host;

/// <summary>
/// Sends requests to servers. Timeouts follow the run's clock, and the code after an await continues on the run's thread.
/// </summary>
public sealed class Web(Run run) : IDisposable
{
    const int MaxAnswerBytes = 16 << 20;

    /// <summary>The address of the server that is built into the program. It needs no network, so it has no port.</summary>
    public static readonly Uri BuiltInAddress = new("http://own.invalid/");

    /// <summary>The hosts that didn't answer the last request.</summary>
    readonly HashSet<string> silentHosts = [];

    // These two are called through an HttpMessageInvoker, because an HttpClient would continue on another thread. A simulated run doesn't
    // wait for other threads, so some seconds of the game would pass before the answer arrives.
    HttpMessageInvoker? builtInServer;

    /// <summary>Answers all requests instead of the network, if it is set.</summary>
    HttpMessageInvoker? networkReplacement;

    /// <summary>Starts to serve the built-in server's web pages to browsers, and returns their address.</summary>
    Func<Uri>? openBuiltInPages;

    HttpClient? network;
    bool isCutOff;

    /// <summary>
    /// Asked before each request. While it returns false, no request is sent, not even to the built-in server, and no server counts as
    /// reachable.
    /// </summary>
    public Func<bool> MaySendRequests { get; set; } = () => true;

    /// <summary>
    /// Lets this server answer all requests that would go to the network. A simulated run then doesn't have to stop its clock while it
    /// waits for an answer.
    /// </summary>
    public void ReplaceNetwork(HttpMessageHandler server) => networkReplacement = new(server, disposeHandler: false);

    /// <summary>Sets the server that answers requests to <see cref="BuiltInAddress"/>.</summary>
    /// <param name="openPages">Starts to serve the server's web pages to browsers, and returns their address.</param>
    public void SetBuiltInServer(HttpMessageHandler server, Func<Uri>? openPages = null)
    {
        builtInServer = new(server);
        openBuiltInPages = openPages;
    }

    /// <summary>Refuses all requests from now on. Called when a new run replaces this one, whose data is out of date.</summary>
    public void CutOff() => isCutOff = true;

    public static bool IsBuiltIn(Uri address) => address.Host == BuiltInAddress.Host;

    /// <summary>Whether a request may succeed. The built-in server and other servers on this computer need no network.</summary>
    public bool IsReachable(Uri address)
    {
        if (!MaySendRequests()) return false;
        if (IsBuiltIn(address)) return builtInServer != null;
        return address.IsLoopback || run.Get<Device>().IsOnline;
    }

    /// <summary>Whether the server can't be reached or didn't answer the last request.</summary>
    public bool IsSilent(Uri address) => !IsReachable(address) || silentHosts.Contains(address.Authority);

    /// <summary>Returns the address under which a browser finds this page. It differs if the page is on the built-in server.</summary>
    public Uri ForBrowser(Uri address)
    {
        if (!IsBuiltIn(address) || openBuiltInPages == null) return address;
        return new(openBuiltInPages().GetLeftPart(UriPartial.Authority) + address.PathAndQuery);
    }

    /// <summary>Sends a request and returns the server's whole answer, whatever its status is.</summary>
    /// <exception cref="HttpRequestException">The server can't be reached.</exception>
    /// <exception cref="OperationCanceledException">The server didn't answer in time.</exception>
    public async Task<WebAnswer> Send(HttpRequestMessage request, TimeSpan timeout)
    {
        if (isCutOff) throw new HttpRequestException("This run has been replaced.");  // the game is restarting with other data
        if (!MaySendRequests()) throw new HttpRequestException("Nobody may be asked anything yet.");  // the player must agree first
        string host = request.RequestUri!.Authority;
        try
        {
            var answer = await SendToServer(request, timeout);
            silentHosts.Remove(host);
            return answer;
        }
        catch
        {
            silentHosts.Add(host);
            throw;
        }
    }

    async Task<WebAnswer> SendToServer(HttpRequestMessage request, TimeSpan timeout)
    {
        using var cancellation = new CancellationTokenSource(timeout, run.Clock);
        if (IsBuiltIn(request.RequestUri!))
        {
            if (builtInServer == null) throw new HttpRequestException("This run has no server of its own.");
            return await ReadAnswer(await builtInServer.SendAsync(request, cancellation.Token));
        }
        if (networkReplacement != null) return await ReadAnswer(await networkReplacement.SendAsync(request, cancellation.Token));
        return await SendOverNetwork(request, cancellation.Token);
    }

    /// <summary>PERF: sends from another thread, because the first request of a program blocks its thread for a while.</summary>
    Task<WebAnswer> SendOverNetwork(HttpRequestMessage request, CancellationToken cancellation)
    {
        // No redirects: requests contain passwords and tokens.
        network ??= new(new SocketsHttpHandler { AllowAutoRedirect = false })
        {
            Timeout = Timeout.InfiniteTimeSpan,  // "cancellation" ends a request that takes too long
            MaxResponseContentBufferSize = MaxAnswerBytes,
        };
        var answer = Task.Run(async () => await ReadAnswer(await network.SendAsync(request, cancellation)));
        return run.ExternalWork(answer);  // stops the clock of a simulated game until the answer is there
    }

    static async Task<WebAnswer> ReadAnswer(HttpResponseMessage answer)
    {
        using (answer) return new((int)answer.StatusCode, await answer.Content.ReadAsByteArrayAsync());
    }

    /// <returns>The text of the answer.</returns>
    /// <exception cref="HttpRequestException">The server can't be reached, or it answered with an error.</exception>
    /// <exception cref="OperationCanceledException">The server didn't answer in time.</exception>
    public async Task<string> PostJson(Uri address, string json, TimeSpan timeout)
    {
        using var request = new HttpRequestMessage(HttpMethod.Post, address);
        request.Content = new StringContent(json, Encoding.UTF8, "application/json");
        var answer = await Send(request, timeout);
        if (!answer.IsSuccess)
            throw new HttpRequestException($"The server answered {answer.Status}.", null, (HttpStatusCode)answer.Status);
        return answer.Text;
    }

    public void Dispose() => network?.Dispose();
}

public sealed record WebAnswer(int Status, byte[] Bytes)
{
    public bool IsSuccess => Status is >= 200 and <= 299;
    public string Text => Encoding.UTF8.GetString(Bytes);
}
