using System.Net;
using System.Text;

namespace Wemble.Host;

/// <summary>Speaks to servers. Time-outs follow the run's clock; answers come back on the run's thread.</summary>
public sealed class Web(Run run) : IDisposable
{
    const int LargestAnswer = 16 << 20;

    readonly HashSet<string> silent = [];

    /// <summary>Stands for the server inside the program: it needs no network and has no port.</summary>
    public static readonly Uri OwnAddress = new("http://own.invalid/");

    HttpMessageInvoker? own, standIn;
    HttpClient? network;
    Func<Uri>? ownPages;
    bool isCutOff;

    /// <summary>Something answers in place of the network. The clock of a simulated run goes on then: nothing outside is awaited.</summary>
    public void Answer(HttpMessageHandler instead) => standIn = new(instead, disposeHandler: false);

    /// <summary>Gives the program its own server.</summary>
    /// <param name="pages">Opens its pages to a browser, and says where.</param>
    public void AnswerOwn(HttpMessageHandler server, Func<Uri>? pages = null) => (own, ownPages) = (new(server), pages);

    /// <summary>While it says no, nothing leaves the program, and no server counts as reachable.</summary>
    public Func<bool> MaySpeak { get; set; } = () => true;

    /// <summary>From now on no server is asked anything: the run has been replaced, and would speak for what it still remembers.</summary>
    public void CutOff() => isCutOff = true;

    public static bool IsOwn(Uri address) => address.Host == OwnAddress.Host;

    /// <summary>Whether it is worth trying. The program's own server and this machine need no network.</summary>
    public bool IsReachable(Uri address) => MaySpeak() && (IsOwn(address) ? own != null : address.IsLoopback || run.Get<Device>().IsOnline);

    /// <summary>The last request there found nobody, or could not even be sent.</summary>
    public bool IsSilent(Uri address) => !IsReachable(address) || silent.Contains(address.Authority);

    /// <summary>Where a browser finds that page.</summary>
    public Uri ForBrowser(Uri address) =>
        IsOwn(address) && ownPages != null ? new(ownPages().GetLeftPart(UriPartial.Authority) + address.PathAndQuery) : address;

    /// <summary>One exchange, read to its end. Any status is an answer.</summary>
    /// <exception cref="HttpRequestException">The server was not reached.</exception>
    /// <exception cref="OperationCanceledException">It did not answer in time.</exception>
    public async Task<WebAnswer> Send(HttpRequestMessage request, TimeSpan atMost)
    {
        if (isCutOff) throw new HttpRequestException("This run has been replaced.");
        if (!MaySpeak()) throw new HttpRequestException("Nobody may be asked anything yet.");
        string server = request.RequestUri!.Authority;
        try
        {
            var answer = await Ask(request, atMost);
            silent.Remove(server);
            return answer;
        }
        catch
        {
            silent.Add(server);
            throw;
        }
    }

    async Task<WebAnswer> Ask(HttpRequestMessage request, TimeSpan atMost)
    {
        using var limit = new CancellationTokenSource(atMost, run.Clock);
        // An invoker, not a client: that one would finish on another thread, some simulated seconds later.
        if (IsOwn(request.RequestUri!))
            return await Exchange(own ?? throw new HttpRequestException("This run has no server of its own."), request, limit.Token);
        if (standIn != null) return await Exchange(standIn, request, limit.Token);
        // Requests carry passwords and tokens: no redirect is followed.
        network ??= new(new SocketsHttpHandler { AllowAutoRedirect = false }) { Timeout = Timeout.InfiniteTimeSpan,
            MaxResponseContentBufferSize = LargestAnswer };
        // PERF: the first request of a process takes a while to get going, even where it is not awaited.
        return await run.ExternalWork(Task.Run(async () => await Read(await network.SendAsync(request, limit.Token))));
    }

    static async Task<WebAnswer> Exchange(HttpMessageInvoker server, HttpRequestMessage request, CancellationToken limit) =>
        await Read(await server.SendAsync(request, limit));

    static async Task<WebAnswer> Read(HttpResponseMessage answer)
    {
        using (answer) return new((int)answer.StatusCode, await answer.Content.ReadAsByteArrayAsync());
    }

    /// <exception cref="HttpRequestException">The server was not reached, or it answered with an error.</exception>
    /// <exception cref="OperationCanceledException">It did not answer in time.</exception>
    public async Task<string> PostJson(Uri address, string json, TimeSpan atMost)
    {
        using var request = new HttpRequestMessage(HttpMethod.Post,
            address) { Content = new StringContent(json, Encoding.UTF8, "application/json") };
        var answer = await Send(request, atMost);
        return answer.IsSuccess
            ? answer.Text : throw new HttpRequestException($"The server answered {answer.Status}.", null, (HttpStatusCode)answer.Status);
    }

    public void Dispose() => network?.Dispose();
}

public sealed record WebAnswer(int Status, byte[] Bytes)
{
    public bool IsSuccess => Status is >= 200 and <= 299;
    public string Text => Encoding.UTF8.GetString(Bytes);
}
