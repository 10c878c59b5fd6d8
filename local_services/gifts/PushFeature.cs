namespace Wemble.LocalServices;

/// <summary>
/// Takes the place of a real push service. Games subscribe to a topic, and ask regularly for new messages. Whoever runs the server sends
/// them with its option --push.
/// </summary>
sealed class PushFeature : Feature
{
    sealed record SubscribeRequest(string device, string topic);
    sealed record FetchRequest(string token);
    sealed record Subscription(string Topic, long LastSeenId);
    sealed record Message(long Id, string Url);

    public override Migration[] Migrations =>
    [
        new("push/1", """
            create table push_messages (id integer primary key autoincrement, topic text not null, url text not null);
            create table push_subscriptions (device text not null, topic text not null, token text not null unique, seen integer not null, primary key (device, topic))
            """),
    ];

    public override void Map(Routes routes)
    {
        routes.Open.MapPost("/push/subscribe", Subscribe);
        routes.Open.MapPost("/push/messages", Fetch);
    }

    /// <summary>Sends a message to all games that have subscribed to the topic.</summary>
    /// <param name="url">A page that the message opens. Empty if there is none.</param>
    public static void Send(World world, string topic, string url) =>
        world.InTransaction(db => db.Run($"insert into push_messages (topic, url) values ({topic}, {url})"));

    /// <summary>
    /// A new subscriber gets only messages that are sent from now on. A game that subscribes again gets a new token, and also the messages
    /// that it has missed.
    /// </summary>
    static object Subscribe(World world, SubscribeRequest request)
    {
        string token = world.NewSecretText();
        world.InTransaction(db =>
        {
            // "seen" is the last message that the game has received. It stays if the game subscribes again.
            long lastMessage = db.One<long>($"select coalesce(max(id), 0) from push_messages");
            db.Run($"""
                insert into push_subscriptions (device, topic, token, seen)
                values ({World.Hash(request.device)}, {request.topic}, {World.Hash(token)}, {lastMessage})
                on conflict (device, topic) do update set token = excluded.token
                """);
        });
        return new { token };
    }

    static object Fetch(World world, FetchRequest request) => world.InTransaction(db =>
    {
        string hash = World.Hash(request.token);
        var subscription = db.One<Subscription>($"select topic, seen from push_subscriptions where token = {hash}")
            ?? throw Refusal.BadRequest;
        var messages = db.All<Message>($"""
            select id, url from push_messages where topic = {subscription.Topic} and id > {subscription.LastSeenId} order by id
            """);
        if (messages.Count > 0) db.Run($"update push_subscriptions set seen = {messages[^1].Id} where token = {hash}");
        return new
        {
            messages = messages.ConvertAll(message => new { id = $"{message.Id}", from = subscription.Topic, data = DataOf(message) }),
        };
    });

    static Dictionary<string, string> DataOf(Message message) => message.Url == "" ? [] : new() { ["url"] = message.Url };
}
