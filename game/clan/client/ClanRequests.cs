using Wemble.Online;

namespace Wemble.Clan;

/// <summary>Makes the requests to the teams' server.</summary>
static class ClanRequests
{
    static JWTRequest Get(string path) => new(path, HttpMethod.Get);
    static JWTRequest Post(string path, object? body = null) => new(path, HttpMethod.Post, body: body);
    static string Escaped(string text) => Uri.EscapeDataString(text);

    public static JWTRequest RefreshUser() => Get("player/info/");
    public static JWTRequest GetUserInfo(string id) => Get($"player/{Escaped(id)}/profile/");
    public static JWTRequest EditMe(string? avatar, string? name) => Post("player/update/", new { avatar, profile_name = name });
    public static JWTRequest UpdateProfileName(string? name) => Post("player/update/", new { profile_name = name });
    public static JWTRequest UpdateAvatar(string? avatar) => Post("player/update/", new { avatar });
    public static JWTRequest UpdateUserLevel(int level) => Post("player/update/level/", new { level });

    public static JWTRequest RefreshMyTeam() => Get("team/info/");
    public static JWTRequest RefreshTargetTeam(string id) => Get($"team/{Escaped(id)}/");
    public static JWTRequest GetTeamMembers(string id) => Get($"team/{Escaped(id)}/members/");
    public static JWTRequest RefreshSuggestedTeams() => Get("team/suggested/");
    public static JWTRequest SearchTeam(string text) => Get($"team/?search={Escaped(text)}");
    public static JWTRequest CreateTeam(TeamDraft draft) => Post("team/", draft);
    public static JWTRequest EditTeam(TeamDraft draft) => Post("team/update/", draft with { Name = null });
    public static JWTRequest LeaveTeam() => Post("team/leave/");
    public static JWTRequest KickUserFromTeam(string id) => Post("team/kick/", new { player_id = id });

    public static JWTRequest AskToJoin(string teamId) => Post("team/request/join/", new { team_id = teamId });
    public static JWTRequest RefreshJoinRequests() => Get("team/pending/");
    public static JWTRequest AcceptJoinRequest(string id) => Post("team/request/accept/", new { player_id = id });
    public static JWTRequest RejectJoinRequest(string id) => Post("team/request/reject/", new { player_id = id });

    // Servers expect the slash at the end, although it comes after the query.
    public static JWTRequest GetPlayerLeaderboard(bool isRegional) =>
        Get(isRegional ? "leaderboard/player/?location=true/" : "leaderboard/player/");
    public static JWTRequest GetTeamLeaderboard(bool isRegional) =>
        Get(isRegional ? "leaderboard/team/?location=true/" : "leaderboard/team/");

    public static JWTRequest RefreshMessages() => Get("chat/");
    public static JWTRequest SendMessage(string message) => Post("chat/", new { message });
    public static JWTRequest ReportMessage(string id) => Post("chat/report/", new { message_id = id });

    public static JWTRequest AskForDonation() => Post("player/heart/request/");
    public static JWTRequest SendDonation(string receiverId) => Post("player/heart/donate/", new { player_id = receiverId });
    public static JWTRequest RefreshDonations() => Get("player/heart/inbox/");
    public static JWTRequest ConsumeDonations(string donationId, int heartCount) =>
        Post("player/heart/consume/", new { inbox_id = donationId, help_numbers = heartCount });
}
