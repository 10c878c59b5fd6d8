using Wemble.Online;

namespace Wemble.Gifts;

/// <summary>
/// Receives the messages that the game's maker sends to all players of this store. Each contains a web address, which the player is asked
/// to open. Messages that the player hasn't answered yet are saved, so that they are still there after a restart.
/// </summary>
public sealed class JsonHandler(Run run)
{
    /// <summary>SAVE: don't change the key name.</summary>
    internal const string WaitingKey = "push_messages_waiting";

    readonly List<PushMessage> unanswered = [.. StoredMessages().Where(message => WebPageOf(message) != null)];
    bool hasStarted;

    /// <summary>The oldest message that the player hasn't answered, or null.</summary>
    public PushMessage? Next => unanswered.Count > 0 ? unanswered[0] : null;

    static IEnumerable<PushMessage> StoredMessages() => (Stored.Json<List<PushMessage?>>(WaitingKey) ?? []).OfType<PushMessage>();

    /// <summary>
    /// Starts to listen for messages. Only the first call in a run has an effect: if it fails, no messages arrive until the next start of
    /// the game.
    /// </summary>
    public void Start()
    {
        if (hasStarted) return;
        hasStarted = true;
        if (NetUtil.IsReachable(ServerAddresses.Root)) run.Watch(Listen(), "push messages");
    }

    /// <summary>Subscribes to the messages for players of this store, and saves those that have a web page to open.</summary>
    async Task Listen()
    {
        var service = run.Get<PushService>();
        bool hasReceivedToken = await service.Subscribe($"/topics/about_wemble_{BuildInfo.GetDefault().GetMarketType()}");
        if (!hasReceivedToken) return;
        run.Note("A registration token was received.");
        await service.Listen(message =>
        {
            if (WebPageOf(message) == null) return;
            unanswered.Add(message);
            Save();
        });
    }

    /// <summary>Called when the player has answered a message.</summary>
    public void Remove(PushMessage message)
    {
        if (unanswered.Remove(message)) Save();
    }

    void Save() => Stored.SetJson(WaitingKey, unanswered.Count > 0 ? unanswered : null);

    /// <returns>The web page of a message. Null if it has none, or if the address isn't one of a web page.</returns>
    public static Uri? WebPageOf(PushMessage message)
    {
        string? url = message.data?.GetValueOrDefault("url");
        if (url == null) return null;
        return ServerAddresses.IsWebAddress(url) ? new(url) : null;
    }

    /// <summary>Opens the web page of a message. Called when the player has agreed to that.</summary>
    public void OnMessageReceived(PushMessage message)
    {
        var address = WebPageOf(message);
        if (address == null) return;
        ServerWords.OpenWebPage(address.AbsoluteUri);
        run.Note($"From: {message.from}");
        run.Note($"Message ID: {message.id}");
    }
}
