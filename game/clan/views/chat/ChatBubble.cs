using SkiaSharp;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>The base class of all messages in the chat.</summary>
abstract class ChatBubble(Message message) : View
{
    const float AvatarSize = 84;

    bool popsUp;

    public Message Message { get; private set; } = message;

    protected static ClanController Client => ClanController.Current;
    protected bool IsOwn => Message.Sender.ID == Client.Models.Me.ID;

    /// <param name="popsUp">Whether the message appears with an animation, because it is newer than the others.</param>
    public static ChatBubble Of(Message message, Action refreshChat, bool popsUp)
    {
        ChatBubble bubble = message.Kind switch
        {
            MessageKind.LifeRequest => new LifeRequestMessageBubble(message),
            MessageKind.JoinRequest => new JoinRequestMessageBubble(message, refreshChat),
            MessageKind.Conversation => new DefaultMessageBubble(message),
            _ => new AutomatedMessageBubble(message),
        };
        bubble.popsUp = popsUp;
        return bubble;
    }

    /// <summary>Updates the bubble, for example with a new number of hearts, if it shows the same message.</summary>
    /// <returns>False if this is another message.</returns>
    public bool UpdateIfSameMessage(Message newer)
    {
        bool isSame = newer.ID == Message.ID && newer.Type == Message.Type && newer.Text == Message.Text;
        if (isSame) Message = newer;
        return isSame;
    }

    protected override void Started()
    {
        if (!popsUp) return;

        // Inside is the object that holds the content. It grows to its full size.
        Inside.Scale = new(.85f, .85f, 1);
        Inside.ScaleTo(1, .25).With(Ease.OutBack);
    }

    /// <summary>
    /// Adds the sender's avatar. The player's own messages are on one side of the chat, those of others on the other side.
    /// </summary>
    /// <param name="beside">A further part beside a message of another player.</param>
    protected Component WithAvatar(Component bubble, Component? beside = null)
    {
        var avatar = ClanParts.UserAvatar(Message.Sender, AvatarSize).AtTop();
        return Layers(IsOwn ? Row(26, bubble, avatar).To(Side.End) : Row(26, avatar, bubble, beside).To(Side.Start)).Fill();
    }

    /// <summary>A line with the sender's name and what the sender asks for.</summary>
    protected static Component RequestLine(string name, string text, SKColor colour) =>
        Layers(Row(10, ExternalText(ClanWords.Name(name)).Sized(30).Coloured(colour), Speech(text).Sized(30).OneLine()).To(Side.Start))
            .Fill();
}
