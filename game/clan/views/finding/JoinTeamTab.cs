using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>Lists the teams that the server suggests to the player.</summary>
sealed class JoinTeamTab : View
{
    readonly ClanContentRefresher refresher = ClanContentRefresher.Started(ClanController.Current.Teams.RefreshTeamSuggestions);

    /// <summary>The area of the first teams in the list. The tutorial highlights it. Null until the page is built.</summary>
    public Component? FirstRows { get; private set; }

    /// <summary>The search button, which the tutorial highlights too.</summary>
    public Component? SearchButton { get; private set; }

    protected override Component Build() => ClanParts.Page(
        Column(8,
            ClanList.Head(refresher, LocalizationTerms.Clan.Find.Title),
            ClanList.Make(refresher, () => ClanController.Current.Models.SuggestedTeams, RowContentOf, rowHeight: ClanList.TeamRowHeight)
                .Holding(FirstRows = Space(ClanParts.MainWidth, 380).At(.5f, 0))),
        Icon("tea-for-two"),
        Speech(LocalizationTerms.Clan.Tabs.JoinTeam.ClickOnTeams).Sized(34).Wide(ClanParts.SideWidth),
        ClanPrefs.HasReceivedTeamJoiningReward ? null : ClanParts.JoiningGift(),
        SearchButton = ClanParts.SearchButton());

    static ClanRowContent RowContentOf(Team team, int index) =>
        ClanRowContent.OfTeam(team, withScore: false) with { IsDark = index % 2 == 1, KeepsEmojis = true };
}
