using static Wemble.Host.Parts;

namespace Wemble.Clan;

/// <summary>The bubbles, the newest last. Those that were there stay as they are, and a reader further up keeps their place.</summary>
sealed class ChatList(ColumnBox column, Action refresh) : ScrollBox
{
    const float NearTheEnd = 60;

    readonly List<ChatBubble> bubbles = [];
    int framesAtEnd;

    public static ChatList Make(Action refresh)
    {
        var column = Column(12).Pad(20, 4).Wide(ClanParts.MainWidth);
        return Part("chat", new ChatList(column, refresh)).Holding(column);
    }

    /// <summary>New bubbles take a few frames to find their size.</summary>
    public void GoToEnd() => framesAtEnd = 3;

    /// <param name="messages">Newest first.</param>
    public void Show(IReadOnlyList<Message> messages)
    {
        if (Position >= MaxPosition - NearTheEnd) GoToEnd();
        Message[] wanted = [.. messages.Where(message => message.Kind != MessageKind.SeasonPass).Reverse()];
        bool pops = bubbles.Count > 0;
        int kept = Keep(wanted);
        bubbles.AddRange(wanted[kept..].Select(message => ChatBubble.Of(message, refresh, pops)));
        column.Add(() => bubbles.Skip(kept).Select(bubble => Part("bubble", bubble).Fill()));
    }

    /// <returns>How many of the first messages have their bubbles already.</returns>
    int Keep(Message[] wanted)
    {
        int kept = 0;
        foreach (var bubble in bubbles)
            if (kept < wanted.Length && bubble.Takes(wanted[kept])) kept++;
            else bubble.Object.Destroy();
        bubbles.RemoveAll(bubble => bubble.IsGone);
        return kept;
    }

    protected override void PlaceContent()
    {
        if (framesAtEnd > 0)
        {
            framesAtEnd--;
            ScrollTo(MaxPosition);
        }
        base.PlaceContent();
    }
}
