using Wemble.Online;

namespace Wemble.Clan;

public sealed class ClanFailureResponse(HttpResponse response) : HttpResponse(response.StatusCode, response.RawBody)
{
    readonly JwtCommunicationFailureResponse failure = new(response);

    /// <summary>The server's reason, where a 4xx gives one.</summary>
    public ForbiddenActionError? ClientForbiddenActionError => failure.ClientForbiddenActionError;

    /// <summary>The server has said no. After any other failure it may well have done what was asked.</summary>
    public bool IsRefusal => StatusCode is >= 400 and <= 499 && !failure.IsMadeUp;

    public override string ToString() => failure.ToString();
}
