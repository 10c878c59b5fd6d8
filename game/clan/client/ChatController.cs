namespace Wemble.Clan;

public sealed class ChatController(ModelsContainer models)
{
    sealed record Reply(Message?[]? chats = null);

    readonly ModelWriter<Reply> chat = new(reply => models.Chat = [.. (reply.chats ?? []).OfType<Message>().Where(message => message.Kind != null)]);

    readonly Queue<(string? Team, string Words)> unsent = [];

    public Task<ClanFailureResponse?> RefreshMessages() => chat.Fetch(ClanRequests.RefreshMessages());

    public async Task<ClanFailureResponse?> SendMessage(string message)
    {
        string? team = models.MyTeam?.ID;
        var before = models.Chat ?? [];
        var failure = await chat.Change(ClanRequests.SendMessage(message));
        if (failure == null) return null;
        // The message may have arrived and only the reply was lost. Then the chat shows it, and it must not be sent again.
        if (!failure.IsRefusal && await RefreshMessages() == null && HasArrived()) return null;
        Keep(team, message);
        return failure;

        bool HasArrived() => models.Chat?.Any(IsNewAndSame) == true;
        bool IsNewAndSame(Message one) => one.Sender.ID == models.Me.ID && one.Text == message.Trim() && before.All(other => other.ID != one.ID);
    }

    public void Keep(string? team, string words) => unsent.Enqueue((team, words));

    /// <summary>The first words that were kept, for their writer to send. What was meant for another team is dropped.</summary>
    public string? TakeUnsent() => unsent.TryDequeue(out var message) && message.Team == models.MyTeam?.ID ? message.Words : null;

    public Task<ClanFailureResponse?> ReportMessage(string id) => chat.Change(ClanRequests.ReportMessage(id));

    /// <summary>Until the server's next word.</summary>
    public void Hide(Message message) => models.Chat = models.Chat?.Where(other => other.ID != message.ID).ToArray();
}
