using Wemble.Online;

namespace Wemble.Clan;

/// <summary>Fetches and changes the player's team, and finds and fetches other teams.</summary>
public sealed class TeamController(ModelsContainer models)
{
    /// <summary>The codes in a <see cref="JoinReply"/>.</summary>
    const int Joined = 200, MustWaitForLeader = 201;

    sealed record TeamsReply(Team?[]? teams = null, Team?[]? results = null);
    sealed record JoinReply(int code = 0);

    /// <summary>The id of the team that was requested last with <see cref="RefreshTargetTeam"/>.</summary>
    string? targetId;

    ModelWriter<Team> MyTeamWriter => field ??= new(WriteMyTeam, whenEmpty: ResetMyTeam);

    public Task<ClanFailureResponse?> RefreshMyTeam() => MyTeamWriter.Fetch(ClanRequests.RefreshMyTeam());
    public void ResetMyTeam() => models.MyTeam = null;

    void WriteMyTeam(Team team)
    {
        // The reply doesn't contain the members. If it is still the same team, keep those that were fetched before.
        team.Members = models.MyTeam?.ID == team.ID ? models.MyTeam.Members : null;
        models.MyTeam = team.ID == "" ? null : team;
    }

    /// <summary>
    /// Fetches another team. Until the reply has arrived, <c>TargetTeam</c> is null. A late reply about an earlier team is ignored.
    /// </summary>
    public Task<ClanFailureResponse?> RefreshTargetTeam(string id)
    {
        targetId = id;
        models.TargetTeam = null;
        return RequestController.SendAndRead<Team>(ClanRequests.RefreshTargetTeam(id), team =>
        {
            if (targetId == id) models.TargetTeam = team;
        });
    }

    public Task<ClanFailureResponse?> RefreshTeamMembers(Team team) =>
        RequestController.SendAndRead<PlayersReply>(ClanRequests.GetTeamMembers(team.ID), reply =>
    {
        team.Members = reply.Users();
        if (models.MyTeam?.ID == team.ID) models.MyTeam.Members = team.Members;  // MyTeam may be another object for the same team
    });

    public Task<ClanFailureResponse?> RefreshTeamSuggestions() =>
        RequestController.SendAndRead<TeamsReply>(ClanRequests.RefreshSuggestedTeams(),
            reply => models.SuggestedTeams = [.. (reply.teams ?? []).OfType<Team>()]);

    public Task<ClanFailureResponse?> RefreshSearchTeamResult(string text) =>
        RequestController.SendAndRead<TeamsReply>(ClanRequests.SearchTeam(text),
            reply => models.SearchTeamResult = [.. (reply.results ?? []).OfType<Team>()]);

    public Task<ClanFailureResponse?> CreateTeam(TeamDraft draft) => ChangeMyTeam(ClanRequests.CreateTeam(draft));
    public Task<ClanFailureResponse?> EditTeam(TeamDraft draft) => ChangeMyTeam(ClanRequests.EditTeam(draft));

    /// <summary>Sends a change of the player's team. Unlike in <see cref="RefreshMyTeam"/>, an empty reply is a failure.</summary>
    Task<ClanFailureResponse?> ChangeMyTeam(JWTRequest request) => RequestController.SendAndRead<Team>(request, team =>
    {
        MyTeamWriter.IgnoreRunningFetches();
        WriteMyTeam(team);
    });

    public Task<ClanFailureResponse?> KickUserFromTeam(string userId) => RequestController.Send(ClanRequests.KickUserFromTeam(userId));

    public async Task<ClanFailureResponse?> LeaveTeam()
    {
        var failure = await RequestController.Send(ClanRequests.LeaveTeam());
        if (failure != null) return failure;
        MyTeamWriter.IgnoreRunningFetches();
        ResetMyTeam();
        return null;
    }

    /// <summary>Asks to join a team. The player is either a member at once, or has to wait until the leader accepts.</summary>
    /// <param name="whenJoined">Called if the player is a member at once, before the team is fetched.</param>
    public async Task<ClanFailureResponse?> RequestToJoin(string id, Action whenJoined)
    {
        var reply = await MainServer.Send<JoinReply>(ClanRequests.AskToJoin(id));
        int? code = reply.ParsedBody?.code;
        if (code == MustWaitForLeader) return null;
        if (code != Joined) return new(reply);
        MyTeamWriter.IgnoreRunningFetches();  // their replies don't know yet that the player has joined
        whenJoined();
        return await RefreshMyTeam();
    }
}
