using Wemble.Online;

namespace Wemble.Clan;

public sealed class ClanFailureResponse(HttpResponse response) : HttpResponse(response.StatusCode, response.RawBody)
{
    const int UnsavedStatus = 507;

    readonly JwtCommunicationFailureResponse failure = new(response);

    /// <summary>Why the server has refused the request. Null if it hasn't, or if it gave no reason.</summary>
    public ForbiddenActionError? ClientForbiddenActionError => failure.ClientForbiddenActionError;

    /// <summary>
    /// Whether the server surely hasn't done what was requested: it has refused, or the request was never sent. After other failures, such
    /// as a lost reply, it may have done it.
    /// </summary>
    public bool IsRefusal => IsUnsaved || (StatusCode is >= 400 and <= 499 && failure.IsFromServer);

    /// <summary>The failure of a request that wasn't sent, because the game couldn't save what it needs to know about it.</summary>
    public static ClanFailureResponse Unsaved => new(new(UnsavedStatus, "") { IsFromServer = false });

    public bool IsUnsaved => StatusCode == UnsavedStatus && !failure.IsFromServer;

    public override string ToString() => failure.ToString();
}
