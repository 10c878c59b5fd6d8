using System.Text.Json;
using Nakama;

namespace Wemble.Online;

/// <summary>Lets the client library of the game server send its requests with the run's <see cref="Web"/>.</summary>
/// <param name="basePath">The server's path, if its address has one. The library itself only knows host and port.</param>
sealed class WebAdapter(Run run, string basePath = "") : IHttpAdapter
{
    sealed record Error(int code, string? message);

    /// <summary>Never lets the library repeat a request by itself, because a score might be added twice.</summary>
    public TransientExceptionDelegate TransientExceptionDelegate => _ => false;
    public ILogger? Logger { get; set; }

    public async Task<string> SendAsync(
        string method, Uri uri, IDictionary<string, string> headers, byte[]? body, int timeoutSec = 3,
        CancellationToken? userCancelToken = null)
    {
        if (!run.Get<Web>().IsReachable(uri)) throw new HttpRequestException("There is no network.");
        string address = uri.GetLeftPart(UriPartial.Authority) + basePath + uri.PathAndQuery;
        using var request = new HttpRequestMessage(new(method), address);
        if (body != null) request.Content = new ByteArrayContent(body);
        foreach (var (name, value) in headers) request.Headers.TryAddWithoutValidation(name, value);
        var answer = await run.Get<Web>().Send(request, TimeSpan.FromSeconds(timeoutSec));
        if (!answer.IsSuccess)
        {
            var error = RemoteEntry.Parse<Error>(answer.Text);
            string message = error?.message ?? $"The game server answered {answer.Status}.";
            throw new ApiResponseException(answer.Status, message, error?.code ?? -1);
        }
        // Throws if the reply is incomplete. The library would read such a reply as null, as if the server had no data.
        if (answer.Bytes.Length > 0) JsonDocument.Parse(answer.Bytes).Dispose();
        return answer.Text;
    }
}
