using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>Somebody wants in. Every member sees it; the server says who may answer.</summary>
sealed class JoinRequestMessageBubble(Message message, Action refresh) : ChatBubble(message)
{
    Button accept = null!, reject = null!;

    protected override Component Build()
    {
        reject = Button(LocalizationTerms.Clan.Chat.Reject, () => Answer(Client.JoinRequests.Reject, () => Client.Chat.Hide(Message)), ButtonLook.Danger).Pad(20, 0).Size(210, 88).Named("reject");
        accept = Button(LocalizationTerms.Clan.Chat.Accept, () => Answer(Client.JoinRequests.Accept, Refresh), ButtonLook.Secondary).Pad(20, 0).Size(210, 88).Named("accept");
        var level = ClanParts.Cell(Icon("mark-level", 50), Text(Digits(Message.Sender.Level)), 170).To(Side.Start);
        return WithFace(Row(14, Column(2, Wish(LocalizationTerms.Clan.Chat.WantsToJoin, ButtonLook.Gold.Outline), level).Wide(520), reject, accept)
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
        accept.Usable = reject.Usable = false;
        var failure = await send(Message.Sender.ID);
        if (IsGone) return;
        if (failure == null)
        {
            done();
            return;
        }
        accept.Usable = reject.Usable = true;
        ClanErrorUtilities.ShowAnimatedError(failure, accept);
        Refresh();  // they may be in all the same, or have gone elsewhere
    }
}
