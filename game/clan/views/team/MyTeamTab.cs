using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Clan;

/// <summary>Lists the members of the player's team. The leader can remove members and edit the team.</summary>
sealed class MyTeamTab : View
{
    readonly ClanContentRefresher refresher;
    Team team;
    bool isLeader;

    public MyTeamTab(Team team)
    {
        this.team = team;
        refresher = ClanContentRefresher.Started(FetchTeamAndMembers);
    }

    static ClanController Client => ClanController.Current;

    protected override Component Build()
    {
        isLeader = Client.Models.IsLeader;
        float height = isLeader ? 82 : 108;  // the leader has two buttons below the banner
        return ClanParts.Page(
            Column(8, ClanList.MembersHead(refresher), ClanList.Make(refresher, () => team.Members, RowContentOf)),
            ClanParts.OwnTeamBanner(team),
            ClanParts.SideButton(LocalizationTerms.Clan.Tabs.MyTeam.About, ClanAboutMyTeamPopup.Open).High(height).Named("about"),
            isLeader ? ClanParts.SideButton(LocalizationTerms.Clan.Tabs.MyTeam.Edit, Edit, ButtonLook.Gold).High(height)
                .Named("edit") : null);
    }

    /// <summary>Shows or hides the button for editing when the team has got another leader.</summary>
    protected override void Frame()
    {
        if (isLeader != Client.Models.IsLeader) Rebuild();
    }

    /// <summary>Called after the leader has removed or accepted a member.</summary>
    public void RefreshAfterChange() => refresher.RefreshAfterChange();

    async Task<ClanFailureResponse?> FetchTeamAndMembers()
    {
        // The team comes first, because the rows of the members show who leads it.
        var failure = await Client.Teams.RefreshMyTeam();
        if (failure != null) return failure;
        if (Client.Models.MyTeam is not { } currentTeam)
        {
            // The leader has removed the player. The dialog opens again, with the tabs for players without a team.
            if (!IsGone) ClanContainer.Current.ClanMainPopupManager.TryToOpenClanPopup();
            return null;
        }
        team = currentTeam;
        return await Client.Teams.RefreshTeamMembers(team);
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
        RefreshAfterChange();
    }
}
