using System.Text.Json;

namespace Wemble.Online;

/// <summary>The result of a request: the server's response, or one that the game makes itself if there is none.</summary>
public class HttpResponse(int statusCode, string rawBody)
{
    public int StatusCode { get; } = statusCode;
    public string RawBody { get; } = rawBody;

    /// <summary>
    /// False if the game has made this response itself. After network trouble its status is 503 (no network), 408 (timeout), 404 (unknown
    /// host name) or 417 (anything else).
    /// </summary>
    public bool IsFromServer { get; init; } = true;

    public bool IsShowingSuccess() => StatusCode is >= 200 and <= 299;
    public bool IsShowingFailure() => !IsShowingSuccess();

    /// <summary>The server's reason for a refusal, in the player's language. Null if the server gave none.</summary>
    public string? Refusal => new JwtCommunicationFailureResponse(this).ClientForbiddenActionError?.LocalizedMessage;

    /// <summary>The key of the reason's text. The game uses it to tell the refusals apart.</summary>
    public string? RefusalTerm => new JwtCommunicationFailureResponse(this).ClientForbiddenActionError?.Term;
}

public sealed class HttpResponse<TBody> : HttpResponse where TBody : class
{
    public HttpResponse(int statusCode, string rawBody) : base(statusCode, rawBody)
    {
        if (IsShowingFailure() || string.IsNullOrWhiteSpace(rawBody)) return;
        try { ParsedBody = StoredJson.Read<TBody>(rawBody, refuseNullItems: true); }
        catch (Exception e) when (e is JsonException or ArgumentException)
        {
            Run.Current.Note($"Parsing Server Response to Supposed ResponseBody Failed. ResponseType: {GetType().Name} | "
                + $"Supposed ResponseType: {typeof(TBody).Name} | Raw Received Body: {Masks.ForLog(rawBody)} | Exception: {e.Message}");
        }
    }

    /// <summary>Null if the request failed or the body can't be read.</summary>
    public TBody? ParsedBody { get; }
}
