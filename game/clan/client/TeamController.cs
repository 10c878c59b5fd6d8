using Wemble.Online;

namespace Wemble.Clan;

public sealed class TeamController(ModelsContainer models)
{
    const int Joined = 200, Requested = 201;

    sealed record TeamsReply(Team?[]? teams = null, Team?[]? results = null);
    sealed record JoinReply(int code = 0);

    string? target;

    public Task<ClanFailureResponse?> RefreshMyTeam() => RequestController.Read<Team>(ClanRequests.RefreshMyTeam(), WriteMyTeam, whenEmpty: ResetMyTeam);
    public void ResetMyTeam() => models.MyTeam = null;

    void WriteMyTeam(Team team)
    {
        team.Members = models.MyTeam?.ID == team.ID ? models.MyTeam.Members : null;
        models.MyTeam = team.ID == "" ? null : team;
    }

    /// <summary>Empty until the reply has come. A late one for the team before is dropped.</summary>
    public Task<ClanFailureResponse?> RefreshTargetTeam(string id)
    {
        (target, models.TargetTeam) = (id, null);
        return RequestController.Read<Team>(ClanRequests.RefreshTargetTeam(id), team => models.TargetTeam = target == id ? team : models.TargetTeam);
    }

    public Task<ClanFailureResponse?> RefreshTeamMembers(Team team) => RequestController.Read<PlayersReply>(ClanRequests.GetTeamMembers(team.ID), reply =>
    {
        team.Members = reply.All();
        if (models.MyTeam?.ID == team.ID) models.MyTeam.Members = team.Members;
    });

    public Task<ClanFailureResponse?> RefreshTeamSuggestions() =>
        RequestController.Read<TeamsReply>(ClanRequests.RefreshSuggestedTeams(), reply => models.SuggestedTeams = [.. (reply.teams ?? []).OfType<Team>()]);

    public Task<ClanFailureResponse?> RefreshSearchTeamResult(string text) =>
        RequestController.Read<TeamsReply>(ClanRequests.SearchTeam(text), reply => models.SearchTeamResult = [.. (reply.results ?? []).OfType<Team>()]);

    public Task<ClanFailureResponse?> CreateTeam(TeamDraft draft) => RequestController.Read<Team>(ClanRequests.CreateTeam(draft), WriteMyTeam);
    public Task<ClanFailureResponse?> EditTeam(TeamDraft draft) => RequestController.Read<Team>(ClanRequests.EditTeam(draft), WriteMyTeam);
    public Task<ClanFailureResponse?> KickUserFromTeam(string id) => RequestController.Send(ClanRequests.KickUserFromTeam(id));

    public async Task<ClanFailureResponse?> LeaveTeam()
    {
        var failure = await RequestController.Send(ClanRequests.LeaveTeam());
        if (failure == null) ResetMyTeam();
        return failure;
    }

    /// <param name="joined">He is in at once; told before his team is fetched, which may still fail. Else the team has his request.</param>
    public async Task<ClanFailureResponse?> RequestToJoin(string id, Action joined)
    {
        var reply = await MakersApi.Send<JoinReply>(ClanRequests.AskToJoin(id));
        if (reply.ParsedBody?.code != Joined) return reply.ParsedBody?.code == Requested ? null : new(reply);
        joined();
        return await RefreshMyTeam();
    }
}
