using Wemble.Online;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>
/// A dialog about one team: its badge and a button at the side, and its description, some facts and the list of its members.
/// </summary>
abstract class TeamSheetPopup : ClanPopup
{
    const float FactsHeight = 220;

    /// <summary>The team as the only entry of a list, see <see cref="Build"/>.</summary>
    Team[]? teamAsList;

    /// <summary>The team as it was last fetched. Null if there is none.</summary>
    protected abstract Team? Team { get; }
    protected abstract Task<ClanFailureResponse?> Refresh();

    /// <summary>Makes the button at the side of the dialog, with which the player joins or leaves the team.</summary>
    protected abstract Button MakeSideButton(Team team);

    /// <summary>Prepares a text of the team for showing it.</summary>
    protected virtual string Format(string text) => ServerWords.ToShownText(text);

    /// <summary>
    /// The page is treated as a list with one row, so that waiting, failures and trying again work as in all lists.
    /// </summary>
    protected override Component Build()
    {
        var teamRefresher = ClanContentRefresher.Started(Refresh);
        var page = Layers().Fill();
        var content = new ClanContentController<Team>(teamRefresher, GetTeamAsList, teams => page.Refill(() => teams.Select(Page)));
        return Sheet(LocalizationTerms.Clan.Tabs.JoinTeam.TeamInfo.Title,
            content.Around(page, LocalizationTerms.Clan.Refusal.NoSuchTeam).Fill());
    }

    /// <summary>Returns the same array until the team has changed, because the list is only shown again if it gets another one.</summary>
    Team[]? GetTeamAsList()
    {
        var team = Team;
        if (!ReferenceEquals(teamAsList?[0], team)) teamAsList = team == null ? null : [team];
        return teamAsList;
    }

    Component Page(Team team)
    {
        var memberRefresher = ClanContentRefresher.Started(() => Client.Teams.RefreshTeamMembers(team));
        var list = ClanList.Make(memberRefresher, () => team.Members, (member, i) => ClanRowContent.OfMember(member, i, team),
            ClanParts.ListHeight - FactsHeight - 8);
        return ClanParts.Page(Column(8, Facts(team), ClanList.MembersHead(memberRefresher), list),
            ClanParts.TeamBanner(team, () => team, Format), MakeSideButton(team));
    }

    Component Facts(Team team) => Column(10,
        ExternalText(Format(team.Description), lines: 2).InSpeechFont().Sized(32).Grow(),
        Row(12,
            Fact(LocalizationTerms.Clan.Tabs.AboutMyTeam.TeamType, ClanWords.TeamType(team.IsPrivate)),
            Fact(LocalizationTerms.Clan.Tabs.AboutMyTeam.RequiredLevel, Digits(team.MinLevelToJoin)),
            Fact(LocalizationTerms.Clan.Tabs.AboutMyTeam.TeamScore, Digits(team.Score)),
            Fact(LocalizationTerms.Clan.Tabs.AboutMyTeam.HelpPoint, Digits(team.HelpPoints)),
            Fact(LocalizationTerms.Clan.Tabs.AboutMyTeam.TeamId, PersianUtil.ToLocalizeNumbers(team.TeamID))).Fill())
                .Size(ClanParts.MainWidth, FactsHeight);

    static Component Fact(string name, string value) =>
        Column(-4, Caption(name).Sized(Theme.Small).OneLine(), ExternalText(value).Sized(36).OneLine()).Inset().Pad(12, 0).High(108).Grow();
}
