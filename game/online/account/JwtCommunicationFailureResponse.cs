using System.Text.Json;

namespace Wemble.Online;

/// <summary>A failed response. If its status is 4xx, the server may have sent the reason for the refusal.</summary>
public class JwtCommunicationFailureResponse : HttpResponse
{
    sealed record Body(string? detail, string? term);

    /// <param name="area">Stands at the beginning of the log line about a body that can't be read.</param>
    public JwtCommunicationFailureResponse(HttpResponse response, string area = "Cloud") : base(response.StatusCode, response.RawBody)
    {
        IsFromServer = response.IsFromServer;
        if (!IsRefusal) return;
        try
        {
            var body = StoredJson.Read<Body>(RawBody);
            if (string.IsNullOrEmpty(body?.detail)) return;
            ClientForbiddenActionError = new(ServerWords.Translate(body.term) ?? body.detail, body.term);
        }
        catch (Exception e) when (e is JsonException or ArgumentException)
        {
            Run.Current.Note($"{area} | Parsing Server Error Response to Client Forbidden Action Error Failed. "
                + $"ResponseType: {GetType().Name} | Raw Received Body: {Masks.ForLog(RawBody)} |Exception: {e.Message}");
        }
    }

    public bool IsRefusal => IsFromServer && StatusCode is >= 400 and <= 499;
    public ForbiddenActionError? ClientForbiddenActionError { get; }

    public override string ToString() =>
        $"{Masks.ForLog(StoredJson.Write(new { StatusCode, RawBody }))} | Default ToString: {GetType().FullName}";
}

/// <param name="LocalizedMessage">The server's reason, in the player's language.</param>
/// <param name="Term">The key of this text. The game uses it to tell the refusals apart.</param>
public sealed record ForbiddenActionError(string LocalizedMessage, string? Term);
