using Wemble.Online;

namespace Wemble.Clan;

public sealed class TeamController(ModelsContainer models)
{
    const int Joined = 200, Requested = 201;

    sealed record TeamsReply(Team?[]? teams = null, Team?[]? results = null);
    sealed record JoinReply(int code = 0);

    string? target;

    ModelWriter<Team> Mine => field ??= new(WriteMyTeam, whenEmpty: ResetMyTeam);

    public Task<ClanFailureResponse?> RefreshMyTeam() => Mine.Fetch(ClanRequests.RefreshMyTeam());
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

    public Task<ClanFailureResponse?> CreateTeam(TeamDraft draft) => Change(ClanRequests.CreateTeam(draft));
    public Task<ClanFailureResponse?> EditTeam(TeamDraft draft) => Change(ClanRequests.EditTeam(draft));
    public Task<ClanFailureResponse?> KickUserFromTeam(string id) => RequestController.Send(ClanRequests.KickUserFromTeam(id));

    /// <summary>Here an empty reply is a failure, and not "no team".</summary>
    Task<ClanFailureResponse?> Change(JWTRequest request) => RequestController.Read<Team>(request, team =>
    {
        Mine.NoteChange();
        WriteMyTeam(team);
    });

    public async Task<ClanFailureResponse?> LeaveTeam()
    {
        var failure = await RequestController.Send(ClanRequests.LeaveTeam());
        if (failure != null) return failure;
        Mine.NoteChange();
        ResetMyTeam();
        return null;
    }

    /// <param name="joined">The player is in at once; told before the team is fetched, which may still fail. Else the team has the request.</param>
    public async Task<ClanFailureResponse?> RequestToJoin(string id, Action joined)
    {
        var reply = await MainServer.Send<JoinReply>(ClanRequests.AskToJoin(id));
        if (reply.ParsedBody?.code != Joined) return reply.ParsedBody?.code == Requested ? null : new(reply);
        Mine.NoteChange();
        joined();
        return await RefreshMyTeam();
    }
}
