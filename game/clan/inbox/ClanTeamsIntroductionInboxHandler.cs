using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Clan;

/// <summary>
/// Shows a row in the inbox that invites the player to join a team, if the server has confirmed that the player isn't in one.
/// </summary>
sealed class ClanTeamsIntroductionInboxHandler
{
    const string Id = "Clan_INBOX_ELEMENT_ID_TEAMS_INTRODUCTION_BANNER";
    const int Order = 0;

    /// <summary>Whether the server has said which team the player is in.</summary>
    bool isTeamKnown;

    static InboxManager Inbox => MainContainer.InboxManager;

    public async Task CheckToRefresh()
    {
        UpdateRow();
        if (await ClanController.Current.Teams.RefreshMyTeam() == null) isTeamKnown = true;
        UpdateRow();
    }

    void UpdateRow()
    {
        Inbox.UnRegisterInboxElement(Id);
        if (isTeamKnown && ClanController.Current.Models.MyTeam == null)
            Inbox.RegisterInboxElement(Id, Order, () => new ClanNoticeInboxElement(), Invitation);
        Inbox.Redraw();
    }

    static ClanNotice Invitation =>
        new("map-team", "chat-mine", LocalizationTerms.Clan.Inbox.Banner)
        {
            Button = (LocalizationTerms.Clan.Buttons.JoinTeam.Title, OpenTeams),
        };

    static void OpenTeams()
    {
        if (MainContainer.PopupManager.TryToGetPopup<TaskInboxPopup>(out var inbox)) MainContainer.PopupManager.RemoveDialog(inbox);
        ClanContainer.Current.Open();
    }
}
