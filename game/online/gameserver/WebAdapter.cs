using System.Text.Json;
using Nakama;

namespace Wemble.Online;

/// <summary>Carries the client library's requests over the run's <see cref="Web"/>.</summary>
/// <param name="basePath">Of a server that lies under a path: the library knows only host and port.</param>
sealed class WebAdapter(Run run, string basePath = "") : IHttpAdapter
{
    sealed record Error(int code, string? message);

    /// <summary>Nothing is sent again by itself: a repeated write would score twice.</summary>
    public TransientExceptionDelegate TransientExceptionDelegate => _ => false;
    public ILogger? Logger { get; set; }

    public async Task<string> SendAsync(string method, Uri uri, IDictionary<string, string> headers, byte[]? body, int timeoutSec = 3, CancellationToken? userCancelToken = null)
    {
        if (!run.Get<Web>().IsReachable(uri)) throw new HttpRequestException("There is no network.");
        using var request = new HttpRequestMessage(new(method), uri.GetLeftPart(UriPartial.Authority) + basePath + uri.PathAndQuery) { Content = body == null ? null : new ByteArrayContent(body) };
        foreach (var (name, value) in headers) request.Headers.TryAddWithoutValidation(name, value);
        var answer = await run.Get<Web>().Send(request, TimeSpan.FromSeconds(timeoutSec));
        if (!answer.IsSuccess)
        {
            var error = RemoteEntry.Parse<Error>(answer.Text);
            throw new ApiResponseException(answer.Status, error?.message ?? $"The game server answered {answer.Status}.", error?.code ?? -1);
        }
        // The library would read half a reply as null, which means "there is nothing".
        if (answer.Bytes.Length > 0) JsonDocument.Parse(answer.Bytes).Dispose();
        return answer.Text;
    }
}
