using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>
/// A player asks to join the team. All members see the buttons to accept or refuse. The server refuses the answer if the member isn't
/// allowed to give it.
/// </summary>
sealed class JoinRequestMessageBubble(Message message, Action refreshChat) : ChatBubble(message)
{
    Button acceptButton = null!, rejectButton = null!;

    protected override Component Build()
    {
        rejectButton = Button(LocalizationTerms.Clan.Chat.Reject, Reject, ButtonLook.Danger).Pad(20, 0).Size(210, 88).Named("reject");
        acceptButton = Button(LocalizationTerms.Clan.Chat.Accept, Accept, ButtonLook.Secondary).Pad(20, 0).Size(210, 88).Named("accept");
        var level = ClanParts.NumberWithIcon(Icon("mark-level", 50), Text(Digits(Message.Sender.Level)), 170).To(Side.Start);
        var head = RequestLine(Message.Sender.ProfileName, LocalizationTerms.Clan.Chat.WantsToJoin, ButtonLook.Gold.Outline);
        return WithAvatar(Row(14, Column(2, head, level).Wide(520), rejectButton, acceptButton)
            .Pad(26, 12, 24, 22).On("chat-join"));
    }

    void Reject() => Answer(Client.JoinRequests.Reject, () => Client.Chat.Hide(Message));
    void Accept() => Answer(Client.JoinRequests.Accept, RefreshChatAndTeam);

    void RefreshChatAndTeam()
    {
        refreshChat();
        Object.FindAbove<ClanGamePopup>()?.Page<MyTeamTab>()?.RefreshAfterChange();
    }

    void Answer(Func<string, Task<ClanFailureResponse?>> send, Action done) =>
        Run.Watch(SendAnswer(send, done), "answering a request to join");

    async Task SendAnswer(Func<string, Task<ClanFailureResponse?>> send, Action done)
    {
        acceptButton.Usable = false;
        rejectButton.Usable = false;
        var failure = await send(Message.Sender.ID);
        if (IsGone) return;
        if (failure == null)
        {
            done();
            return;
        }
        acceptButton.Usable = true;
        rejectButton.Usable = true;
        ClanErrorUtilities.ShowAnimatedError(failure, acceptButton);
        RefreshChatAndTeam();  // another member may have answered this request already
    }
}
