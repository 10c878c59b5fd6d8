namespace Wemble.LocalServices;

/// <summary>Stands in for a push service: games subscribe to a topic and ask for what was sent to it since. By itself it sends nothing.</summary>
sealed class PushFeature : Feature
{
    sealed record Subscribing(string device, string topic);
    sealed record Asking(string token);
    sealed record Subscription(string Topic, long Seen);
    sealed record Stored(long Id, string Url);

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

    /// <param name="url">Empty: a message without one.</param>
    public static void Send(World world, string topic, string url) => world.Do(db => db.Run($"insert into push_messages (topic, url) values ({topic}, {url})"));

    /// <summary>A newcomer hears only of what is sent from now on; who comes back keeps their place.</summary>
    static object Subscribe(World world, Subscribing who)
    {
        string token = world.SecretText();
        world.Do(db => db.Run($"""
            insert into push_subscriptions values ({World.Hash(who.device)}, {who.topic}, {World.Hash(token)}, (select coalesce(max(id), 0) from push_messages))
            on conflict (device, topic) do update set token = excluded.token
            """));
        return new { token };
    }

    static object Fetch(World world, Asking asking) => world.Do(db =>
    {
        string hash = World.Hash(asking.token);
        var place = db.One<Subscription>($"select topic, seen from push_subscriptions where token = {hash}") ?? throw Refusal.BadRequest;
        var sent = db.All<Stored>($"select id, url from push_messages where topic = {place.Topic} and id > {place.Seen} order by id");
        if (sent.Count > 0) db.Run($"update push_subscriptions set seen = {sent[^1].Id} where token = {hash}");
        return new { messages = sent.Select(one => new { id = $"{one.Id}", from = place.Topic, data = DataOf(one) }).ToArray() };
    });

    static Dictionary<string, string> DataOf(Stored message) => message.Url == "" ? [] : new() { ["url"] = message.Url };
}
