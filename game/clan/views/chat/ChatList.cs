using static Wemble.Host.Parts;

namespace Wemble.Clan;

/// <summary>
/// The messages of the chat, with the newest at the end. When the chat is fetched again, existing bubbles stay, and the list only scrolls
/// if the player was at its end.
/// </summary>
sealed class ChatList(ColumnBox column, Action refreshChat) : ScrollBox
{
    const float MaxDistanceFromEnd = 60;

    readonly List<ChatBubble> bubbles = [];

    /// <summary>For how many more frames the list scrolls to its end.</summary>
    int framesToScroll;

    public static ChatList Make(Action refreshChat)
    {
        var column = Column(12).Pad(20, 4).Wide(ClanParts.MainWidth);
        return Part("chat", new ChatList(column, refreshChat)).Holding(column);
    }

    /// <summary>Shows the newest messages. <see cref="PlaceContent"/> scrolls there in the next frames.</summary>
    public void GoToEnd() => framesToScroll = 3;

    /// <param name="messages">All messages, the newest first.</param>
    public void Show(IReadOnlyList<Message> messages)
    {
        // Only players who see the newest messages are taken to the new ones. Others are reading older messages.
        bool isAtEnd = ScrollPosition >= MaxPosition - MaxDistanceFromEnd;
        if (isAtEnd) GoToEnd();  // scrolls in the next frames, when the new bubbles are there
        Message[] shownMessages = [.. messages.Where(HasBubble).Reverse()];
        bool popsUp = bubbles.Count > 0;  // not when the chat is shown for the first time
        int keptBubbles = UpdateBubbles(shownMessages);
        AddBubbles(shownMessages[keptBubbles..], popsUp);
    }

    /// <summary>Adds a bubble for each of these messages at the end of the chat.</summary>
    /// <param name="popsUp">Whether the bubbles appear with an animation.</param>
    void AddBubbles(Message[] newMessages, bool popsUp)
    {
        ChatBubble[] newBubbles = [.. newMessages.Select(message => ChatBubble.Of(message, refreshChat, popsUp))];
        bubbles.AddRange(newBubbles);
        column.Add(() => Each(newBubbles, bubble => Part("bubble", bubble).Fill()));  // parts can only be made while Add runs
    }

    /// <summary>A server may also tell the team who has bought a season pass. The chat doesn't show that.</summary>
    static bool HasBubble(Message message) => message.Kind != MessageKind.SeasonPass;

    /// <summary>Updates the existing bubbles, and removes those whose messages are gone.</summary>
    /// <returns>How many bubbles are left. They show the first messages of <paramref name="shownMessages"/>.</returns>
    int UpdateBubbles(Message[] shownMessages)
    {
        int keptBubbles = 0;
        foreach (var bubble in bubbles)
        {
            bool isKept = keptBubbles < shownMessages.Length && bubble.UpdateIfSameMessage(shownMessages[keptBubbles]);
            if (isKept) keptBubbles++;
            else bubble.Object.Destroy();
        }
        bubbles.RemoveAll(bubble => bubble.IsGone);
        return keptBubbles;
    }

    protected override void PlaceContent()
    {
        if (framesToScroll > 0)
        {
            // Scroll to the end in several frames, because the size of new bubbles isn't known at once.
            framesToScroll--;
            ScrollTo(MaxPosition);
        }
        base.PlaceContent();
    }
}
