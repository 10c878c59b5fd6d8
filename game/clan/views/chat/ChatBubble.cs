using SkiaSharp;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>One line of the chat.</summary>
abstract class ChatBubble(Message message) : View
{
    const float FaceSize = 84;

    bool pops;

    public Message Message { get; private set; } = message;

    protected static ClanController Client => ClanController.Current;
    protected bool IsOwn => Message.Sender.ID == Client.Models.Me.ID;

    /// <param name="pops">It is new among older ones.</param>
    public static ChatBubble Of(Message message, Action refresh, bool pops)
    {
        ChatBubble bubble = message.Kind switch
        {
            MessageKind.LifeRequest => new LifeRequestMessageBubble(message),
            MessageKind.JoinRequest => new JoinRequestMessageBubble(message, refresh),
            MessageKind.Conversation => new DefaultMessageBubble(message),
            _ => new AutomatedMessageBubble(message),
        };
        bubble.pops = pops;
        return bubble;
    }

    /// <summary>False where that is another message, and not news of its own.</summary>
    public bool Takes(Message newer)
    {
        if ((newer.ID, newer.Type, newer.Text) != (Message.ID, Message.Type, Message.Text)) return false;
        Message = newer;
        return true;
    }

    protected override void Started()
    {
        if (!pops) return;
        Inside.Scale = new(.85f, .85f, 1);
        Inside.ScaleTo(1, .25).With(Ease.OutBack);
    }

    /// <summary>The player's own stand at the end of the line, all others at its start.</summary>
    protected Component WithFace(Component plate, Component? beside = null)
    {
        var face = ClanParts.Face(Message.Sender, FaceSize).Down(0);
        return Layers(IsOwn ? Row(26, plate, face).To(Side.End) : Row(26, face, plate, beside).To(Side.Start)).Fill();
    }

    /// <summary>Somebody's name, and what they want.</summary>
    protected Component Wish(string words, SKColor colour) =>
        Layers(Row(10, ExternalText(ClanWords.Name(Message.Sender.ProfileName)).Sized(30).Coloured(colour), Speech(words).Sized(30).OneLine()).To(Side.Start)).Fill();
}
