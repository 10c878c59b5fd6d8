using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>The team's chat. It is never polled: it is fetched when the player does something, or asks for it.</summary>
sealed class ChatTab(Team team) : View
{
    const int LongestMessage = 200;
    const float LineHeight = 86, ListHeight = ClanParts.PageHeight - LineHeight - Theme.Inner;

    readonly ClanContentRefresher refresher = ClanContentRefresher.Started(Client.Chat.RefreshMessages);
    ChatList list = null!;
    Field line = null!;

    static ClanController Client => ClanController.Current;

    protected override Component Build()
    {
        list = ChatList.Make(refresher.TryRefreshContent).Size(ClanParts.MainWidth, ListHeight - 2 * Theme.Inner);
        line = Field(ClanParts.MainWidth - 86 - 200 - 2 * Theme.Inner, "", LocalizationTerms.Clan.Chat.Placeholder, _ => Send()).Named("message");
        line.MaxLetters = LongestMessage;
        var messages = new ClanContentController<Message>(refresher, () => Client.Models.Chat, list.Show).Around(list, LocalizationTerms.Clan.Chat.Empty);
        return ClanParts.Page(
            Column(Theme.Inner,
                messages.On("panel-inset").Size(ClanParts.MainWidth, ListHeight),
                Row(Theme.Inner, ClanList.RefreshButton(refresher, LineHeight), line, Button(LocalizationTerms.Clan.Chat.Send, Send, ButtonLook.Secondary).Size(200, LineHeight).Named("send"))),
            ClanParts.OwnCloth(team),
            TimerButton.Make(asked: ShowNewest));
    }

    void ShowNewest()
    {
        list.GoToEnd();
        refresher.TryRefreshContent();
    }

    /// <summary>The line stays open for the next message.</summary>
    void Send()
    {
        if (line.Text == "") return;
        Run.Watch(SendMessage(line.Text), "sending a message");
        line.Text = "";
        line.Activate();
    }

    /// <summary>Its reply brings the whole chat.</summary>
    async Task SendMessage(string text)
    {
        var failure = await Client.Chat.SendMessage(text);
        if (IsGone) return;
        if (failure == null) list.GoToEnd();
        else ClanErrorUtilities.ShowAnimatedError(failure, line);
        if (failure is { IsRefusal: false }) refresher.TryRefreshContent();  // it may have arrived all the same
    }

    /// <summary>What couldn't be sent stands in the line again, also after the teams were closed meanwhile.</summary>
    protected override void Frame()
    {
        if (line is { Text: "" } && Client.Chat.TakeUnsent() is { } words) line.Text = words;
    }

    /// <summary>Who closes the teams finds their words again.</summary>
    protected override void Destroyed()
    {
        if (line is { Text: not "" }) Client.Chat.Keep(team.ID, line.Text);
    }
}
