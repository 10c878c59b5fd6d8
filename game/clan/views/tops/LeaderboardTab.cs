using Wemble.LiveOps;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>Lists the best players or the best teams. The rank of the player or of the player's team is shown beside the list.</summary>
sealed class LeaderboardTab : View
{
    readonly ClanContentRefresher playerRefresher =
        ClanContentRefresher.Started(() => ClanController.Current.Leaderboards.RefreshPlayerLeaderboard());
    readonly ClanContentRefresher teamRefresher =
        ClanContentRefresher.Started(() => ClanController.Current.Leaderboards.RefreshTeamLeaderboard());
    bool showsTeams;

    static ModelsContainer Models => ClanController.Current.Models;

    protected override Component Build() => ClanParts.Page(showsTeams ? TeamList() : PlayerList(),
        SubTabButton(LocalizationTerms.Clan.Tabs.Leaderboard.BestPlayerTitle, ofTeams: false).Named("top players"),
        SubTabButton(LocalizationTerms.Clan.Tabs.Leaderboard.BestTeamTitle, ofTeams: true).Named("top teams"),
        showsTeams ? OwnTeamRank() : OwnPlayerRank(),
        showsTeams ? ClanParts.SearchButton().Size(320, 92) : null,
        Space().Grow(),
        Caption(string.Format(LocalizationTerms.Clan.Tabs.Leaderboard.ServerIsUpdatedEachXMinutes,
            Digits(ClanConfig.Current.clanServerConfig.ServerUpdateRateInMinutes))).Sized(Theme.Small));

    Button SubTabButton(string label, bool ofTeams) => ClanParts.SideButton(label, () =>
    {
        showsTeams = ofTeams;
        (ofTeams ? teamRefresher : playerRefresher).TryRefreshContent();
        Rebuild();
    }, ofTeams == showsTeams ? ButtonLook.Gold : null).High(100);

    /// <summary>
    /// The player's own rank and score. The avatar is the one that the game has stored, because the server only gets it when the player can
    /// join teams.
    /// </summary>
    static Component OwnPlayerRank() => RankPanel(Models.PlayerLeaderboard, Portrait.Make(140, TournamentAvaterConfig.Current.OwnPicture),
        LocalizationTerms.Clan.Tabs.Leaderboard.PlayerRow.MyRank, LocalizationTerms.Clan.Tabs.Leaderboard.PlayerRow.MyScor);

    static Component OwnTeamRank() =>
        RankPanel(Models.TeamLeaderboard,
            Models.MyTeam is { } team ? TeamAvatarImage.Make(140).Show(TeamBadge.Read(team.Avatar)) : Icon("tab-team", 140),
            LocalizationTerms.Clan.Tabs.Leaderboard.Teams.MyTeamRank, LocalizationTerms.Clan.Tabs.Leaderboard.Teams.MyTeamScor);

    static Component RankPanel<T>(Leaderboard<T> board, Component picture, string rankLabel, string scoreLabel) =>
        Column(8, picture,
            Line(rankLabel, ExternalText("").Shows(() => board.MyRank,
                rank => rank is "" or "0" ? "-" : PersianUtil.ToLocalizeNumbers(rank))),
            Line(scoreLabel, Text("").Shows(() => board.MyScore, score => score == 0 ? "-" : Digits(score))))
            .Inset().Size(420, 310);

    static Component Line(string label, Label value) =>
        Row(12, Caption(label).Sized(30).OneLine().To(Side.Start).Grow(), value.Sized(40)).Fill();

    Component PlayerList() => Column(8,
        ClanList.Head(playerRefresher, LocalizationTerms.Clan.Tabs.Leaderboard.BestPlayerTitle,
            LocalizationTerms.Clan.Tabs.Leaderboard.PlayerRow.HelpTitle, LocalizationTerms.Clan.Tabs.Leaderboard.LevelTitle),
        ClanList.Make(playerRefresher, () => Models.PlayerLeaderboard.TopGlobal, RowContentOf));

    Component TeamList() => Column(8,
        ClanList.Head(teamRefresher, LocalizationTerms.Clan.Tabs.Leaderboard.BestTeamTitle,
            LocalizationTerms.Clan.Tabs.Leaderboard.Teams.Members, LocalizationTerms.Clan.Tabs.Leaderboard.Teams.Scor),
        ClanList.Make(teamRefresher, () => Models.TeamLeaderboard.TopGlobal, RowContentOf));

    static ClanRowContent RowContentOf(LeaderboardUser player, int index) =>
        new(player.ProfileName, ("mark-help", Digits(player.HelpPoints)), ("mark-level", Digits(player.Score)))
        {
            Rank = player.Rank, Avatar = player.Avatar, TeamName = player.TeamName, Badge = player.TeamAvatar,
            IsDark = index % 2 == 1, IsOwn = player.ID == Models.Me.ID,
        };

    static ClanRowContent RowContentOf(LeaderboardTeam team, int index) =>
        ClanRowContent.OfTeam(team, withScore: true) with
        {
            Rank = team.Rank, IsDark = index % 2 == 1, IsOwn = team.ID == Models.MyTeam?.ID,
        };
}
