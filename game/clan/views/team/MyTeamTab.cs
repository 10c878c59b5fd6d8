using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Clan;

/// <summary>Lists the members of the player's team. The leader can remove members and edit the team.</summary>
sealed class MyTeamTab : View
{
    readonly Team team;
    readonly ClanContentRefresher refresher;

    public MyTeamTab(Team team)
    {
        this.team = team;
        refresher = ClanContentRefresher.Started(() => Client.Teams.RefreshTeamMembers(team));
    }

    static ClanController Client => ClanController.Current;

    protected override Component Build()
    {
        bool isLeader = Client.Models.IsLeader;
        float height = isLeader ? 82 : 108;  // the leader has two buttons below the banner
        return ClanParts.Page(
            Column(8, ClanList.MembersHead(refresher), ClanList.Make(refresher, () => team.Members, RowContentOf)),
            ClanParts.OwnTeamBanner(team),
            ClanParts.SideButton(LocalizationTerms.Clan.Tabs.MyTeam.About, ClanAboutMyTeamPopup.Open).High(height).Named("about"),
            isLeader ? ClanParts.SideButton(LocalizationTerms.Clan.Tabs.MyTeam.Edit, Edit, ButtonLook.Gold).High(height)
                .Named("edit") : null);
    }

    void Edit() => ClanPopup.Show<EditTeamPopup>(EditTeamPopup.Path).Team = Client.Models.MyTeam ?? team;

    ClanRowContent RowContentOf(User member, int index)
    {
        bool canKick = Client.Models.IsLeader && member.ID != team.OwnerID;
        return ClanRowContent.OfMember(member, index, team) with { Kick = canKick ? () => AskToKick(member) : null };
    }

    void AskToKick(User member) => ClanPopup.Ask(LocalizationTerms.Clan.Tabs.AboutMyTeam.KickConfirmationTitle,
        ClanWords.InReadingOrder(string.Format(LocalizationTerms.Clan.Tabs.AboutMyTeam.AreYouSure, ClanWords.Name(member.ProfileName))),
        () => Run.Watch(Kick(member), "removing a member"));

    async Task Kick(User member)
    {
        // Refresh the list in any case: if the request has failed, the member may be gone nevertheless.
        await ClanErrorUtilities.TrySend(() => Client.Teams.KickUserFromTeam(member.ID));
        refresher.TryRefreshContent();
        await Client.Teams.RefreshMyTeam();  // for the number of members on the banner
    }
}
