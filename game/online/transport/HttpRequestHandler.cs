/*
 * Carries one request to a server and turns whatever happens into an HttpResponse.
 * SendRequestAsync builds the message, logs it with its secrets masked, passes it to the private
 * Send and logs the result. Send checks that the address is reachable, then uses the run's Web,
 * and turns connection failures into responses whose IsFromServer is false. SendRequest wraps the
 * same path for callers that use callbacks.
 */
using System.Net.Sockets;

namespace Wemble.Online;

/// <summary>
/// Sends a request and returns the server's response. If no server answers, the response is made up here: network trouble never throws.
/// </summary>
/// <param name="baseURI">The address of the server. The request's path is appended to it, without adding a slash.</param>
public sealed class HttpRequestHandler(string baseURI)
{
    /// <summary>
    /// A real server can answer 503 too, so only IsFromServer tells the two cases apart.
    /// </summary>
    public const int NoInternetStatus = 503;

    const int TimeoutStatus = 408, UnknownHostStatus = 404, OtherFailureStatus = 417;

    static readonly TimeSpan timeout = TimeSpan.FromSeconds(15);

    readonly Run run = Run.Current;

    public string BaseURI { get; set; } = baseURI;
    public bool IsReachable => NetUtil.IsReachable(new(BaseURI));

    public void SendRequest<TBody>(HttpRequest request, Action<HttpResponse<TBody>> onSuccess, Action<HttpResponse> onFail)
        where TBody : class => SendRequestAsync<TBody>(request).Then(onSuccess, onFail);

    public async Task<HttpResponse<TBody>> SendRequestAsync<TBody>(HttpRequest request) where TBody : class
    {
        // Serialized once, so that the log shows the same text that is sent. It is null for a GET
        // request or a missing body.
        string? body = request.BodyText();
        using var message = request.CreateRequestMessage(BaseURI, body);
        string address = Masks.ForLog(message.RequestUri!);
        string headers = Masks.ForLog(StoredJson.Write(request.Headers));
        string loggedBody = Masks.ForLog(body ?? "null");
        run.Note($"HttpRequestHandler | Sending Request To: {request.Method} {address} Headers: {headers} Body: {loggedBody}");
        var response = await Send<TBody>(message);
        string result = $"[{Severity(response)}] {response.StatusCode} {Masks.ForLog(response.RawBody)}";
        run.Note($"HttpRequestHandler | Received Response From: {address} {result}");
        return response;
    }

    async Task<HttpResponse<TBody>> Send<TBody>(HttpRequestMessage message) where TBody : class
    {
        if (!NetUtil.IsReachable(message.RequestUri!)) return Offline<TBody>();
        WebAnswer answer;
        // Other exception types pass through to the caller.
        try { answer = await run.Get<Web>().Send(message, timeout); }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or IOException)
        {
            string reason = $"Exception Sending Http Request: {e.GetType().Name} | {e.Message} | {e.InnerException?.Message}";
            return FailureWithoutServer<TBody>(StatusOf(e), reason);
        }
        return new(answer.Status, answer.Text);
    }

    internal static HttpResponse<TBody> Offline<TBody>() where TBody : class =>
        FailureWithoutServer<TBody>(NoInternetStatus, "Skipping Sending the Request because of No Internet Connection on client/user side");

    /// <summary>
    /// The reason can only be read from RawBody: ParsedBody stays null, because a failure status is
    /// never parsed.
    /// </summary>
    static HttpResponse<TBody> FailureWithoutServer<TBody>(int status, string message) where TBody : class =>
        new(status, StoredJson.Write(new { Message = message })) { IsFromServer = false };

    /// <summary>
    /// The order matters: a timeout wrapped in another exception must be found before the more
    /// general cases. For example, an HttpRequestException around a SocketException with TimedOut
    /// gives 408, but one with ConnectionRefused falls through to 417.
    /// </summary>
    static int StatusOf(Exception e) => e switch
    {
        OperationCanceledException => TimeoutStatus,
        { InnerException: TimeoutException or SocketException { SocketErrorCode: SocketError.TimedOut } } => TimeoutStatus,
        HttpRequestException { HttpRequestError: HttpRequestError.NameResolutionError } => UnknownHostStatus,
        _ => OtherFailureStatus,
    };

    /// <summary>How serious the log calls this response.</summary>
    static string Severity(HttpResponse response) => response.StatusCode switch
    {
        (>= 200 and <= 299) or NoInternetStatus => "info",
        401 or 403 or 408 => "warning",
        _ => "error",
    };
}
