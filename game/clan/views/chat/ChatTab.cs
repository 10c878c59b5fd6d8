using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>
/// The team's chat. It is fetched when the teams' dialog opens, and when the player does something in the chat, but not at regular times.
/// </summary>
sealed class ChatTab(Team team) : View
{
    const int MaxMessageLength = 200;
    const float LineHeight = 86, ListHeight = ClanParts.PageHeight - LineHeight - Theme.Inner;

    readonly ClanContentRefresher refresher = ClanContentRefresher.Started(Client.Chat.RefreshMessages);
    ChatList list = null!;
    Field input = null!;

    static ClanController Client => ClanController.Current;

    protected override Component Build()
    {
        list = ChatList.Make(refresher.RefreshAfterChange).Size(ClanParts.MainWidth, ListHeight - 2 * Theme.Inner);
        input = Field(ClanParts.MainWidth - 86 - 200 - 2 * Theme.Inner, "", LocalizationTerms.Clan.Chat.Placeholder, _ => Send())
            .Named("message");
        input.MaxLetters = MaxMessageLength;
        var messages = new ClanContentController<Message>(refresher, () => Client.Models.Chat, list.Show)
            .Around(list, LocalizationTerms.Clan.Chat.Empty);
        return ClanParts.Page(
            Column(Theme.Inner,
                messages.On("panel-inset").Size(ClanParts.MainWidth, ListHeight),
                Row(Theme.Inner,
                    ClanList.RefreshButton(refresher, LineHeight),
                    input,
                    Button(LocalizationTerms.Clan.Chat.Send, Send, ButtonLook.Secondary).Size(200, LineHeight).Named("send"))),
            ClanParts.OwnTeamBanner(team),
            TimerButton.Make(requestEnded: ShowNewest));
    }

    void ShowNewest()
    {
        list.GoToEnd();
        refresher.RefreshAfterChange();
    }

    void Send()
    {
        if (input.Text == "") return;
        Run.Watch(SendMessage(input.Text), "sending a message");
        input.Text = "";
        input.Activate();  // the player can type the next message at once
    }

    async Task SendMessage(string text)
    {
        var failure = await Client.Chat.SendMessage(text);
        if (IsGone) return;
        if (failure == null)
        {
            list.GoToEnd();  // the list already has the new message, because the reply contains the whole chat
            return;
        }
        ClanErrorUtilities.ShowAnimatedError(failure, input);
        if (failure.IsOutcomeUnknown) refresher.RefreshAfterChange();  // the message may have arrived, and only the reply was lost
    }

    /// <summary>Puts a message back into the empty input field if it couldn't be sent, or if the player hadn't finished it.</summary>
    protected override void Frame()
    {
        if (input == null || input.Text != "") return;
        string? unsent = Client.Chat.TakeUnsent();
        if (unsent != null) input.Text = unsent;
    }

    /// <summary>Keeps a message that the player was writing, for when the chat is opened again.</summary>
    protected override void Destroyed()
    {
        if (input != null && input.Text != "") Client.Chat.KeepUnsent(team.ID, input.Text);
    }
}
