namespace Wemble.Clan;

public sealed class ChatController(ModelsContainer models)
{
    sealed record Reply(Message?[]? chats = null);

    readonly ModelWriter<Reply> chat = new(reply => models.Chat = [.. (reply.chats ?? []).OfType<Message>().Where(message => message.Kind != null)]);

    public Task<ClanFailureResponse?> RefreshMessages() => chat.Fetch(ClanRequests.RefreshMessages());
    public Task<ClanFailureResponse?> SendMessage(string message) => chat.Change(ClanRequests.SendMessage(message));
    public Task<ClanFailureResponse?> ReportMessage(string id) => chat.Change(ClanRequests.ReportMessage(id));

    /// <summary>Until the server's next word.</summary>
    public void Hide(Message message) => models.Chat = models.Chat?.Where(other => other.ID != message.ID).ToArray();
}
