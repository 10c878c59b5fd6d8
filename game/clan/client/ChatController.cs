namespace Wemble.Clan;

/// <summary>Fetches the team's chat, and sends and reports messages. Keeps the messages that couldn't be sent.</summary>
public sealed class ChatController(ModelsContainer models)
{
    sealed record Reply(Message?[]? chats = null);

    /// <summary>Leaves out messages whose kind this version of the game doesn't know.</summary>
    readonly ModelWriter<Reply> chatWriter =
        new(reply => models.Chat = [.. (reply.chats ?? []).OfType<Message>().Where(message => message.Kind != null)]);

    /// <summary>Messages that couldn't be sent, and those that the player was writing when the dialog was closed.</summary>
    readonly Queue<(string? TeamId, string Text)> unsent = [];

    public Task<ClanFailureResponse?> RefreshMessages() => chatWriter.Fetch(ClanRequests.RefreshMessages());

    public async Task<ClanFailureResponse?> SendMessage(string message)
    {
        string? teamId = models.MyTeam?.ID;
        var messagesBefore = models.Chat ?? [];
        var failure = await chatWriter.SendChange(ClanRequests.SendMessage(message));
        if (failure == null) return null;
        if (failure.IsOutcomeUnknown)
        {
            // The message may have arrived and only the reply was lost. Then the chat shows it, and it must not be sent again.
            bool isChatFetched = await RefreshMessages() == null;
            if (isChatFetched && HasArrived()) return null;
        }
        KeepUnsent(teamId, message);
        return failure;

        bool HasArrived() => models.Chat?.Any(IsSentMessage) == true;
        bool IsSentMessage(Message shown) =>
            shown.Sender.ID == models.Me.ID && shown.Text == message.Trim() && messagesBefore.All(other => other.ID != shown.ID);
    }

    public void KeepUnsent(string? teamId, string text) => unsent.Enqueue((teamId, text));

    /// <summary>Removes the oldest message that was kept and returns it, so that the player can send it again.</summary>
    /// <returns>Null if there is none, or if it was meant for another team.</returns>
    public string? TakeUnsent()
    {
        if (!unsent.TryDequeue(out var message)) return null;
        return message.TeamId == models.MyTeam?.ID ? message.Text : null;
    }

    public Task<ClanFailureResponse?> ReportMessage(string id) => chatWriter.SendChange(ClanRequests.ReportMessage(id));

    /// <summary>Removes a message from the shown chat, for example when the player reports it. The next fetch replaces the chat.</summary>
    public void Hide(Message message) => models.Chat = models.Chat?.Where(other => other.ID != message.ID).ToArray();
}
