using Wemble.Online;

namespace Wemble.Clan;

/// <summary>A failed request to the teams' server: why it has failed, and whether the server may have carried it out anyway.</summary>
public sealed class ClanFailureResponse(HttpResponse response) : JwtCommunicationFailureResponse(response, area: "Clan")
{
    const int UnsavedStatus = 507;

    /// <summary>The failure of a request that wasn't sent, because the game couldn't save what it needs to know about it.</summary>
    public static ClanFailureResponse Unsaved => new(new(UnsavedStatus, "") { IsFromServer = false });

    public bool IsUnsaved => StatusCode == UnsavedStatus && !IsFromServer;

    /// <summary>Whether the server may have done what was requested, for example because only the reply was lost.</summary>
    public bool IsOutcomeUnknown => !IsUnsaved && !IsRefusal;
}
