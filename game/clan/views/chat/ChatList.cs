using static Wemble.Host.Parts;

namespace Wemble.Clan;

/// <summary>
/// The messages of the chat, with the newest at the end. When the chat is fetched again, existing bubbles stay, and the list only scrolls
/// if the player was at its end.
/// </summary>
sealed class ChatList(ColumnBox column, Action refresh) : ScrollBox
{
    const float MaxDistanceFromEnd = 60;

    readonly List<ChatBubble> bubbles = [];

    /// <summary>For how many more frames the list scrolls to its end.</summary>
    int framesToScroll;

    public static ChatList Make(Action refresh)
    {
        var column = Column(12).Pad(20, 4).Wide(ClanParts.MainWidth);
        return Part("chat", new ChatList(column, refresh)).Holding(column);
    }

    /// <summary>Scrolls to the end for some frames, because the size of new bubbles is only known after a few.</summary>
    public void GoToEnd() => framesToScroll = 3;

    /// <param name="messages">All messages, the newest first.</param>
    public void Show(IReadOnlyList<Message> messages)
    {
        if (Position >= MaxPosition - MaxDistanceFromEnd) GoToEnd();
        Message[] shownMessages = [.. messages.Where(message => message.Kind != MessageKind.SeasonPass).Reverse()];
        bool popsUp = bubbles.Count > 0;  // not when the chat is shown for the first time
        int kept = UpdateBubbles(shownMessages);
        bubbles.AddRange(shownMessages[kept..].Select(message => ChatBubble.Of(message, refresh, popsUp)));
        column.Add(() => bubbles.Skip(kept).Select(bubble => Part("bubble", bubble).Fill()));
    }

    /// <summary>Updates the existing bubbles, and removes those whose messages are gone.</summary>
    /// <returns>How many messages have bubbles now. These are the first ones.</returns>
    int UpdateBubbles(Message[] shownMessages)
    {
        int kept = 0;
        foreach (var bubble in bubbles)
        {
            if (kept < shownMessages.Length && bubble.TryUpdate(shownMessages[kept])) kept++;
            else bubble.Object.Destroy();
        }
        bubbles.RemoveAll(bubble => bubble.IsGone);
        return kept;
    }

    protected override void PlaceContent()
    {
        if (framesToScroll > 0)
        {
            framesToScroll--;
            ScrollTo(MaxPosition);
        }
        base.PlaceContent();
    }
}
