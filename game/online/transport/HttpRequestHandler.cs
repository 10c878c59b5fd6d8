namespace Wemble.Online;

/// <summary>Turns a request into one exchange, and every outcome into a response: trouble with the network never throws.</summary>
/// <param name="baseURI">The request's path is put after it as it stands.</param>
public sealed class HttpRequestHandler(string baseURI)
{
    public const int NoInternetStatus = 503;

    static readonly TimeSpan longestWait = TimeSpan.FromSeconds(15);

    readonly Run run = Run.Current;

    public string BaseURI { get; set; } = baseURI;
    public bool IsReachable => NetUtil.IsReachable(new(BaseURI));

    public void SendRequest<TBody>(HttpRequest request, Action<HttpResponse<TBody>> onSuccess, Action<HttpResponse> onFail) where TBody : class =>
        SendRequestAsync<TBody>(request).Then(onSuccess, onFail);

    public async Task<HttpResponse<TBody>> SendRequestAsync<TBody>(HttpRequest request) where TBody : class
    {
        string? body = request.BodyText();
        using var message = request.CreateRequestMessage(BaseURI, body);
        string address = Masks.Over(message.RequestUri!);
        run.Note($"HttpRequestHandler | Sending Request To: {request.Method} {address} Headers: {Masks.Over(StoredJson.Write(request.Headers))} Body: {Masks.Over(body ?? "null")}");
        var response = await Exchange<TBody>(message);
        run.Note($"HttpRequestHandler | Received Response From: {address} [{Severity(response)}] {response.StatusCode} {Masks.Over(response.RawBody)}");
        return response;
    }

    async Task<HttpResponse<TBody>> Exchange<TBody>(HttpRequestMessage message) where TBody : class
    {
        if (!NetUtil.IsReachable(message.RequestUri!)) return Offline<TBody>();
        WebAnswer answer;
        try { answer = await run.Get<Web>().Send(message, longestWait); }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or IOException)
        {
            return MadeUp<TBody>(StatusOf(e), $"Exception Sending Http Request: {e.GetType().Name} | {e.Message} | {e.InnerException?.Message}");
        }
        return new(answer.Status, answer.Text);
    }

    internal static HttpResponse<TBody> Offline<TBody>() where TBody : class =>
        MadeUp<TBody>(NoInternetStatus, "Skipping Sending the Request because of No Internet Connection on client/user side");

    static HttpResponse<TBody> MadeUp<TBody>(int status, string message) where TBody : class => new(status, StoredJson.Write(new { Message = message })) { IsMadeUp = true };

    static int StatusOf(Exception e) => e switch
    {
        OperationCanceledException or { InnerException: TimeoutException or System.Net.Sockets.SocketException { SocketErrorCode: System.Net.Sockets.SocketError.TimedOut } } => 408,
        HttpRequestException { HttpRequestError: HttpRequestError.NameResolutionError } => 404,
        _ => 417,
    };

    static string Severity(HttpResponse response) => response.StatusCode switch
    {
        (>= 200 and <= 299) or NoInternetStatus => "info",
        401 or 403 or 408 => "warning",
        _ => "error",
    };
}
