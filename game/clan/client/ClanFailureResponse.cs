using Wemble.Online;

namespace Wemble.Clan;

public sealed class ClanFailureResponse(HttpResponse response) : HttpResponse(response.StatusCode, response.RawBody)
{
    const int UnsavedStatus = 507;

    readonly JwtCommunicationFailureResponse failure = new(response);

    /// <summary>The server's reason, where a 4xx gives one.</summary>
    public ForbiddenActionError? ClientForbiddenActionError => failure.ClientForbiddenActionError;

    /// <summary>The server has said no, or was not asked. After any other failure it may well have done what was asked.</summary>
    public bool IsRefusal => IsUnsaved || StatusCode is >= 400 and <= 499 && !failure.IsMadeUp;

    /// <summary>Nothing was sent: what the game must remember of it can't be saved.</summary>
    public static ClanFailureResponse Unsaved => new(new(UnsavedStatus, "") { IsMadeUp = true });

    public bool IsUnsaved => StatusCode == UnsavedStatus && failure.IsMadeUp;

    public override string ToString() => failure.ToString();
}
