namespace Wemble.Clan;

public sealed class JoinRequestController(ModelsContainer models)
{
    public Task<ClanFailureResponse?> RefreshJoinRequests() =>
        RequestController.Read<PlayersReply>(ClanRequests.RefreshJoinRequests(), reply => models.JoinRequestsToMyTeam = reply.All());

    public Task<ClanFailureResponse?> Accept(string id) => RequestController.Send(ClanRequests.AcceptJoinRequest(id));
    public Task<ClanFailureResponse?> Reject(string id) => RequestController.Send(ClanRequests.RejectJoinRequest(id));
}
