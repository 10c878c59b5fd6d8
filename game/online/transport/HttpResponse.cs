using System.Text.Json;

namespace Wemble.Online;

/// <summary>How an exchange ended. Where no server answered, the status is made up: 503 no network, 408 too late, 404 unknown name, 417 else.</summary>
public class HttpResponse(int statusCode, string rawBody)
{
    public int StatusCode { get; } = statusCode;
    public string RawBody { get; } = rawBody;
    public bool IsMadeUp { get; init; }

    public bool IsShowingSuccess() => StatusCode is >= 200 and <= 299;
    public bool IsShowingFailure() => !IsShowingSuccess();

    /// <summary>Why the server refused, in the player's language; null unless a 4xx says it.</summary>
    public string? Refusal => new JwtCommunicationFailureResponse(this).ClientForbiddenActionError?.LocalizedMessage;

    /// <summary>The same for the game: it tells one refusal from another.</summary>
    public string? RefusalTerm => new JwtCommunicationFailureResponse(this).ClientForbiddenActionError?.Term;
}

public sealed class HttpResponse<TBody> : HttpResponse where TBody : class
{
    public HttpResponse(int statusCode, string rawBody) : base(statusCode, rawBody)
    {
        if (IsShowingFailure() || string.IsNullOrWhiteSpace(rawBody)) return;
        try { ParsedBody = StoredJson.Read<TBody>(rawBody, wholeLists: true); }
        catch (Exception e) when (e is JsonException or ArgumentException)
        {
            Run.Current.Note($"Parsing Server Response to Supposed ResponseBody Failed. ResponseType: {GetType().Name} | Supposed ResponseType: {typeof(TBody).Name} | "
                + $"Raw Received Body: {Masks.Over(rawBody)} | Exception: {e.Message}");
        }
    }

    /// <summary>Null for a failure, and for a success whose body can't be read.</summary>
    public TBody? ParsedBody { get; }
}
