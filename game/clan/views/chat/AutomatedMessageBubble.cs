using Wemble.Online;
using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Clan;

/// <summary>Tells that somebody has joined or left the team, or was removed from it.</summary>
sealed class AutomatedMessageBubble(Message message) : ChatBubble(message)
{
    string Sentence => Message.Kind switch
    {
        MessageKind.Join => LocalizationTerms.Clan.Chat.Joined,
        MessageKind.Leave => LocalizationTerms.Clan.Chat.Left,
        _ => LocalizationTerms.Clan.Chat.Kicked,
    };

    protected override Component Build() => Row(8,
        ServerWords.IsResident(Message.Sender.ProfileName) ? Icon("resident-leaf", 30) : null,
        ClanParts.Sentence(Sentence, ClanWords.WithoutEmojis(Message.Sender.ProfileName),
            label => label.Sized(Theme.Small).Coloured(Theme.SoftInk)))
        .Pad(26, 0).High(46).On(Theme.White.WithAlpha(130), 23);
}
