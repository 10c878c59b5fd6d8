using Wemble.Online;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>What somebody said. A tap on another's words brings the button that reports them.</summary>
sealed class DefaultMessageBubble(Message message) : ChatBubble(message)
{
    const float Widest = 760;
    const int MostLines = 8, LongestTime = 20;

    Box beside = null!;

    protected override Component Build()
    {
        var time = ExternalText(PersianUtil.ToLocalizeNumbers(ClanWords.Plain(Message.Time, LongestTime))).Sized(24).Coloured(Theme.SoftInk);
        var name = IsOwn ? null : ExternalText(ServerWords.Shown(Message.Sender.ProfileName)).Sized(28).Coloured(Look.Normal.Outline);
        var words = ExternalText(ServerWords.Shown(Message.Text), MostLines).Spoken().Sized(34).To(Side.Start);
        string plate = IsOwn ? "chat-mine" : "chat-theirs";
        var tail = Icon(plate + (IsOwn == TranslationUtil.IsRTL() ? "-left" : "-right")).At(IsOwn ? 1 : 0, 0, IsOwn ? 24 : -24, 22);
        var bubble = Column(0, Row(12, name, time).To(Side.Start), words, tail).Pad(30, 12, 30, 22).On(plate).Named("words");
        // A row offers its part all that is left: the empty end keeps a long text from the edge, and has room for the button.
        var line = WithFace(IsOwn ? bubble : bubble.Tap(OfferReport), IsOwn ? null : beside = Layers());
        return IsOwn ? line.Pad(ClanParts.MainWidth - Widest - 40, 0, 0, 0) : line.Pad(0, 0, ClanParts.MainWidth - Widest - 150, 0);
    }

    void OfferReport() => beside.Refill(() =>
    {
        var button = Button(Row(8, Icon("mark-report", 44), Text(LocalizationTerms.Clan.Chat.Report)), Report, ButtonLook.Secondary).Pad(14, 0).Size(220, 80).At(0, .5f).Named("report");
        TouchDetector.Hiding(button).Object.Active = true;
        return [button];
    });

    void Report()
    {
        Client.Chat.Hide(Message);
        Run.Watch(Send(Message.ID), "reporting a message");
    }

    static async Task Send(string id) =>
        Run.Current.Note(await Client.Chat.ReportMessage(id) is { } failure ? $"Message Report Failed: {failure}" : "Message Reported Successfully");
}
