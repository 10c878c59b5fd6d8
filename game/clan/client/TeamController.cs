using Wemble.Online;

namespace Wemble.Clan;

public sealed class TeamController(ModelsContainer models)
{
    const int Joined = 200, Requested = 201;

    sealed record TeamsReply(Team?[]? teams = null, Team?[]? results = null);
    sealed record JoinReply(int code = 0);

    /// <summary>The team that was requested last with <see cref="RefreshTargetTeam"/>.</summary>
    string? targetId;

    ModelWriter<Team> MyTeamWriter => field ??= new(WriteMyTeam, whenEmpty: ResetMyTeam);

    public Task<ClanFailureResponse?> RefreshMyTeam() => MyTeamWriter.Fetch(ClanRequests.RefreshMyTeam());
    public void ResetMyTeam() => models.MyTeam = null;

    void WriteMyTeam(Team team)
    {
        team.Members = models.MyTeam?.ID == team.ID ? models.MyTeam.Members : null;  // the reply doesn't contain the members
        models.MyTeam = team.ID == "" ? null : team;
    }

    /// <summary>
    /// Fetches another team. Until the reply has arrived, <c>TargetTeam</c> is null. A late reply about an earlier team is ignored.
    /// </summary>
    public Task<ClanFailureResponse?> RefreshTargetTeam(string id)
    {
        targetId = id;
        models.TargetTeam = null;
        return RequestController.Read<Team>(ClanRequests.RefreshTargetTeam(id), team =>
        {
            if (targetId == id) models.TargetTeam = team;
        });
    }

    public Task<ClanFailureResponse?> RefreshTeamMembers(Team team) =>
        RequestController.Read<PlayersReply>(ClanRequests.GetTeamMembers(team.ID), reply =>
    {
        team.Members = reply.All();
        if (models.MyTeam?.ID == team.ID) models.MyTeam.Members = team.Members;
    });

    public Task<ClanFailureResponse?> RefreshTeamSuggestions() =>
        RequestController.Read<TeamsReply>(ClanRequests.RefreshSuggestedTeams(),
            reply => models.SuggestedTeams = [.. (reply.teams ?? []).OfType<Team>()]);

    public Task<ClanFailureResponse?> RefreshSearchTeamResult(string text) =>
        RequestController.Read<TeamsReply>(ClanRequests.SearchTeam(text),
            reply => models.SearchTeamResult = [.. (reply.results ?? []).OfType<Team>()]);

    public Task<ClanFailureResponse?> CreateTeam(TeamDraft draft) => Change(ClanRequests.CreateTeam(draft));
    public Task<ClanFailureResponse?> EditTeam(TeamDraft draft) => Change(ClanRequests.EditTeam(draft));
    public Task<ClanFailureResponse?> KickUserFromTeam(string id) => RequestController.Send(ClanRequests.KickUserFromTeam(id));

    /// <summary>Sends a change of the player's team. Unlike in <see cref="RefreshMyTeam"/>, an empty reply is a failure.</summary>
    Task<ClanFailureResponse?> Change(JWTRequest request) => RequestController.Read<Team>(request, team =>
    {
        MyTeamWriter.IgnoreEarlierRequests();
        WriteMyTeam(team);
    });

    public async Task<ClanFailureResponse?> LeaveTeam()
    {
        var failure = await RequestController.Send(ClanRequests.LeaveTeam());
        if (failure != null) return failure;
        MyTeamWriter.IgnoreEarlierRequests();
        ResetMyTeam();
        return null;
    }

    /// <summary>Asks to join a team. The player is either a member at once, or has to wait until the leader accepts.</summary>
    /// <param name="whenJoined">Called if the player is a member at once, before the team is fetched.</param>
    public async Task<ClanFailureResponse?> RequestToJoin(string id, Action whenJoined)
    {
        var reply = await MainServer.Send<JoinReply>(ClanRequests.AskToJoin(id));
        int? code = reply.ParsedBody?.code;
        if (code == Requested) return null;
        if (code != Joined) return new(reply);
        MyTeamWriter.IgnoreEarlierRequests();  // their replies don't know yet that the player has joined
        whenJoined();
        return await RefreshMyTeam();
    }
}
