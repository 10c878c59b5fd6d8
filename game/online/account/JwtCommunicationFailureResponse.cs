using System.Text.Json;

namespace Wemble.Online;

/// <summary>A failed response, with the server's reason where a 4xx gives one.</summary>
public sealed class JwtCommunicationFailureResponse : HttpResponse
{
    sealed record Body(string? detail, string? term);

    public JwtCommunicationFailureResponse(HttpResponse response) : base(response.StatusCode, response.RawBody)
    {
        IsMadeUp = response.IsMadeUp;
        if (StatusCode is < 400 or > 499 || IsMadeUp) return;
        try
        {
            if (StoredJson.Read<Body>(RawBody) is { detail.Length: > 0 } body) ClientForbiddenActionError = new(ServerWords.OfTerm(body.term) ?? body.detail, body.term);
        }
        catch (Exception e) when (e is JsonException or ArgumentException)
        {
            Run.Current.Note($"Cloud | Parsing Server Error Response to Client Forbidden Action Error Failed. ResponseType: {GetType().Name} | "
                + $"Raw Received Body: {Masks.Over(RawBody)} |Exception: {e.Message}");
        }
    }

    public ForbiddenActionError? ClientForbiddenActionError { get; }

    public override string ToString() => $"{Masks.Over(StoredJson.Write(new { StatusCode, RawBody }))} | Default ToString: {GetType().FullName}";
}

/// <param name="Term">Tells one refusal from another.</param>
public sealed record ForbiddenActionError(string LocalizedMessage, string? Term);
