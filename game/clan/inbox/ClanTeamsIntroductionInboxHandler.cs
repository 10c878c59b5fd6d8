using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Clan;

/// <summary>The inbox's invitation, for a player of whom the server has just said that they have no team.</summary>
sealed class ClanTeamsIntroductionInboxHandler
{
    const string Id = "Clan_INBOX_ELEMENT_ID_TEAMS_INTRODUCTION_BANNER";
    const int Order = 0;

    bool isKnown;

    static InboxManager Inbox => MainContainer.InboxManager;

    public async Task CheckToRefresh()
    {
        Show();
        isKnown |= await ClanController.Current.Teams.RefreshMyTeam() == null;
        Show();
    }

    void Show()
    {
        Inbox.UnRegisterInboxElement(Id);
        if (isKnown && ClanController.Current.Models.MyTeam == null) Inbox.RegisterInboxElement(Id, Order, () => new ClanNoticeInboxElement(), Banner);
        Inbox.Redraw();
    }

    static ClanNotice Banner => new("map-team", "chat-mine", LocalizationTerms.Clan.Inbox.Banner) { Button = (LocalizationTerms.Clan.Buttons.JoinTeam.Title, Open) };

    static void Open()
    {
        if (MainContainer.PopupManager.TryToGetPopup<TaskInboxPopup>(out var inbox)) MainContainer.PopupManager.RemoveDialog(inbox);
        ClanContainer.Current.Open();
    }
}
