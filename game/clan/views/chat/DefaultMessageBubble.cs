using Wemble.Online;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>A message that a player has written. A tap on the message of another player shows a button to report it.</summary>
sealed class DefaultMessageBubble(Message message) : ChatBubble(message)
{
    const float MaxWidth = 760;
    const int MaxLines = 8, MaxTimeLength = 20;

    /// <summary>Beside the message of another player. Empty until the player taps the message.</summary>
    Box reportPlace = null!;

    protected override Component Build()
    {
        var time = ExternalText(PersianUtil.ToLocalizeNumbers(ClanWords.Plain(Message.Time, MaxTimeLength))).Sized(24)
            .Coloured(Theme.SoftInk);
        var name = IsOwn ? null : ExternalText(ServerWords.ToShownText(Message.Sender.ProfileName)).Sized(28).Coloured(Look.Normal.Outline);
        var text = ExternalText(ServerWords.ToShownText(Message.Text), MaxLines).InSpeechFont().Sized(34).To(Side.Start);
        string plate = IsOwn ? "chat-mine" : "chat-theirs";
        // The tail points to the avatar. The layout is mirrored in Persian, but pictures aren't.
        var tail = Icon(plate + (IsOwn == TranslationUtil.IsRTL() ? "-left" : "-right")).At(IsOwn ? 1 : 0, 0, IsOwn ? 24 : -24, 22);
        var bubble = Column(0, Row(12, name, time).To(Side.Start), text, tail).Pad(30, 12, 30, 22).On(plate).Named("words");

        // The padding limits the width of long messages. Messages of other players leave room for the report button, too.
        if (IsOwn) return WithAvatar(bubble).Pad(ClanParts.MainWidth - MaxWidth - 40, 0, 0, 0);
        reportPlace = Layers();
        return WithAvatar(bubble.Tap(ShowReportButton), reportPlace).Pad(0, 0, ClanParts.MainWidth - MaxWidth - 150, 0);
    }

    void ShowReportButton() => reportPlace.Refill(() =>
    {
        var button = Button(Row(8, Icon("mark-report", 44), Text(LocalizationTerms.Clan.Chat.Report)), Report, ButtonLook.Secondary)
            .Pad(14, 0).Size(220, 80).At(0, .5f).Named("report");
        TouchDetector.HidesOnTouchElsewhere(button).Object.Active = true;
        return [button];
    });

    void Report()
    {
        Client.Chat.Hide(Message);
        Run.Watch(Send(Message.ID), "reporting a message");
    }

    static async Task Send(string id)
    {
        var failure = await Client.Chat.ReportMessage(id);
        Run.Current.Note(failure == null ? "Message Reported Successfully" : $"Message Report Failed: {failure}");
    }
}
