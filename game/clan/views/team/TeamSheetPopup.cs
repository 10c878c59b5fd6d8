using Wemble.Online;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>A team at a glance: its cloth and one button at the side, its description and facts above its members.</summary>
abstract class TeamSheetPopup : ClanPopup
{
    const float FactsHeight = 220;

    ClanContentRefresher details = null!;
    Team[]? model;

    protected abstract Team? Team { get; }
    protected abstract Task<ClanFailureResponse?> Refresh();
    protected abstract Button MakeButton(Team team);
    protected virtual string Shown(string words) => ServerWords.Shown(words);

    /// <summary>The page is the one row of a list, so that it waits, fails and is tried again like all lists.</summary>
    protected override Component Build()
    {
        details = ClanContentRefresher.Started(Refresh);
        var page = Layers().Fill();
        var content = new ClanContentController<Team>(details, Model, teams => page.Refill(() => teams.Select(Page)));
        return Sheet(LocalizationTerms.Clan.Tabs.JoinTeam.TeamInfo.Title, content.Around(page, LocalizationTerms.Clan.Refusal.NoSuchTeam).Fill());
    }

    Team[]? Model() => ReferenceEquals(model?[0], Team) ? model : model = Team == null ? null : [Team];

    Component Page(Team team)
    {
        var members = ClanContentRefresher.Started(() => Client.Teams.RefreshTeamMembers(team));
        var list = ClanList.Make(members, () => team.Members, (member, i) => ClanLine.OfMember(member, i, team), ClanParts.ListHeight - FactsHeight - 8);
        return ClanParts.Page(Column(8, Facts(team), ClanList.MembersHead(members), list), ClanParts.Cloth(team, () => team, Shown), MakeButton(team));
    }

    Component Facts(Team team) => Column(10,
        ExternalText(Shown(team.Description), lines: 2).Spoken().Sized(32).Grow(),
        Row(12,
            Fact(LocalizationTerms.Clan.Tabs.AboutMyTeam.TeamType, ClanWords.TeamType(team.IsPrivate)),
            Fact(LocalizationTerms.Clan.Tabs.AboutMyTeam.RequiredLevel, Digits(team.MinLevelToJoin)),
            Fact(LocalizationTerms.Clan.Tabs.AboutMyTeam.TeamScore, Digits(team.Score)),
            Fact(LocalizationTerms.Clan.Tabs.AboutMyTeam.HelpPoint, Digits(team.HelpPoints)),
            Fact(LocalizationTerms.Clan.Tabs.AboutMyTeam.TeamId, PersianUtil.ToLocalizeNumbers(team.TeamID))).Fill()).Size(ClanParts.MainWidth, FactsHeight);

    static Component Fact(string name, string value) =>
        Column(-4, Caption(name).Sized(Theme.Small).OneLine(), ExternalText(value).Sized(36).OneLine()).Inset().Pad(12, 0).High(108).Grow();
}
