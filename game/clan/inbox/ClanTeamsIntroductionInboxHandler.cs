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
        Show();
        isTeamKnown |= await ClanController.Current.Teams.RefreshMyTeam() == null;
        Show();
    }

    void Show()
    {
        Inbox.UnRegisterInboxElement(Id);
        if (isTeamKnown && ClanController.Current.Models.MyTeam == null)
            Inbox.RegisterInboxElement(Id, Order, () => new ClanNoticeInboxElement(), Banner);
        Inbox.Redraw();
    }

    static ClanNotice Banner =>
        new("map-team", "chat-mine", LocalizationTerms.Clan.Inbox.Banner)
        {
            Button = (LocalizationTerms.Clan.Buttons.JoinTeam.Title, Open),
        };

    static void Open()
    {
        if (MainContainer.PopupManager.TryToGetPopup<TaskInboxPopup>(out var inbox)) MainContainer.PopupManager.RemoveDialog(inbox);
        ClanContainer.Current.Open();
    }
}
