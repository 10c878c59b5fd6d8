using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>
/// A player asks to join the team. All members see the buttons to accept or refuse. The server refuses the answer if the member isn't
/// allowed to give it.
/// </summary>
sealed class JoinRequestMessageBubble(Message message, Action refresh) : ChatBubble(message)
{
    Button accept = null!, reject = null!;

    protected override Component Build()
    {
        reject = Button(LocalizationTerms.Clan.Chat.Reject, () => Answer(Client.JoinRequests.Reject, () => Client.Chat.Hide(Message)),
            ButtonLook.Danger)
            .Pad(20, 0).Size(210, 88).Named("reject");
        accept = Button(LocalizationTerms.Clan.Chat.Accept, () => Answer(Client.JoinRequests.Accept, Refresh), ButtonLook.Secondary)
            .Pad(20, 0).Size(210, 88).Named("accept");
        var level = ClanParts.NumberWithIcon(Icon("mark-level", 50), Text(Digits(Message.Sender.Level)), 170).To(Side.Start);
        return WithAvatar(Row(14, Column(2, RequestLine(LocalizationTerms.Clan.Chat.WantsToJoin, ButtonLook.Gold.Outline), level)
            .Wide(520), reject, accept)
            .Pad(26, 12, 24, 22).On("chat-join"));
    }

    void Refresh()
    {
        refresh();
        Run.Watch(Client.Teams.RefreshMyTeam(), "counting the members");
    }

    void Answer(Func<string, Task<ClanFailureResponse?>> send, Action done) => Run.Watch(Send(send, done), "answering a request to join");

    async Task Send(Func<string, Task<ClanFailureResponse?>> send, Action done)
    {
        accept.Usable = false;
        reject.Usable = false;
        var failure = await send(Message.Sender.ID);
        if (IsGone) return;
        if (failure == null)
        {
            done();
            return;
        }
        accept.Usable = true;
        reject.Usable = true;
        ClanErrorUtilities.ShowAnimatedError(failure, accept);
        Refresh();  // another member may have answered this request already
    }
}
