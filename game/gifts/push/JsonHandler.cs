using Wemble.Online;

namespace Wemble.Gifts;

/// <summary>Hears the maker's messages to all players of this store. Those with a web address wait until the player has answered, also over a restart.</summary>
public sealed class JsonHandler(Run run)
{
    /// <summary>SAVE: the key name.</summary>
    internal const string WaitingKey = "push_messages_waiting";

    readonly List<PushMessage> waiting = [.. (Stored.Json<List<PushMessage?>>(WaitingKey) ?? []).OfType<PushMessage>().Where(message => AddressOf(message) != null)];
    bool hasStarted;

    public PushMessage? Next => waiting.Count > 0 ? waiting[0] : null;

    /// <summary>Once in a run; after a failure no message is heard in it.</summary>
    public void Start()
    {
        if (hasStarted) return;
        hasStarted = true;
        if (NetUtil.IsReachable(ServerAddresses.Root)) run.Watch(Listen(), "push messages");
    }

    async Task Listen()
    {
        var service = run.Get<PushService>();
        if (!await service.Subscribe($"/topics/about_wemble_{BuildInfo.GetDefault().GetMarketType()}")) return;
        run.Note("A registration token was received.");
        await service.Listen(message =>
        {
            if (AddressOf(message) == null) return;
            waiting.Add(message);
            Keep();
        });
    }

    /// <summary>The player has answered.</summary>
    public void CrossOff(PushMessage message)
    {
        if (waiting.Remove(message)) Keep();
    }

    void Keep() => Stored.SetJson(WaitingKey, waiting.Count > 0 ? waiting : null);

    /// <summary>Null unless it is a web page.</summary>
    public static Uri? AddressOf(PushMessage message) => message.data?.GetValueOrDefault("url") is { } url && ServerAddresses.IsWebAddress(url) ? new(url) : null;

    public void OnMessageReceived(PushMessage message)
    {
        if (AddressOf(message) is not { } address) return;
        ServerWords.Visit(address.AbsoluteUri);
        run.Note($"From: {message.from}");
        run.Note($"Message ID: {message.id}");
    }
}
