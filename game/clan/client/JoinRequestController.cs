namespace Wemble.Clan;

/// <summary>Fetches and answers the requests of players who want to join the player's team.</summary>
public sealed class JoinRequestController(ModelsContainer models)
{
    public Task<ClanFailureResponse?> RefreshJoinRequests() =>
        RequestController.SendAndRead<PlayersReply>(ClanRequests.RefreshJoinRequests(),
            reply => models.JoinRequestsToMyTeam = reply.Users());

    public Task<ClanFailureResponse?> Accept(string playerId) => RequestController.Send(ClanRequests.AcceptJoinRequest(playerId));
    public Task<ClanFailureResponse?> Reject(string playerId) => RequestController.Send(ClanRequests.RejectJoinRequest(playerId));
}
