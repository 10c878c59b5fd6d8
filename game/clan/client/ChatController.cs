using Wemble.Online;

namespace Wemble.Clan;

public sealed class ChatController(ModelsContainer models)
{
    sealed record Reply(Message?[]? chats = null);

    public Task<ClanFailureResponse?> RefreshMessages() => Read(ClanRequests.RefreshMessages());
    public Task<ClanFailureResponse?> SendMessage(string message) => Read(ClanRequests.SendMessage(message));
    public Task<ClanFailureResponse?> ReportMessage(string id) => Read(ClanRequests.ReportMessage(id));

    /// <summary>Until the server's next word.</summary>
    public void Hide(Message message) => models.Chat = models.Chat?.Where(other => other.ID != message.ID).ToArray();

    Task<ClanFailureResponse?> Read(JWTRequest request) =>
        RequestController.Read<Reply>(request, reply => models.Chat = [.. (reply.chats ?? []).OfType<Message>().Where(message => message.Kind != null)]);
}
