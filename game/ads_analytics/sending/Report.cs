using System.Text.Json;

namespace Wemble.AdsAnalytics;

/// <summary>What one service is told at one moment. The outbox gives it its running number.</summary>
sealed record Report(string Service, string Kind, string Detail, IReadOnlyList<(string Name, object? Value)>? Values, DateTimeOffset Time)
{
    const int LongestDetail = 8000;

    static readonly JsonSerializerOptions json = new() { NumberHandling = System.Text.Json.Serialization.JsonNumberHandling.AllowNamedFloatingPointLiterals };

    public static Report Of(GameEvent e, DateTimeOffset time) => new(e.Service, e.Name, e.Detail, e.Values, time);

    public static Report Of(ResourceEvent e, DateTimeOffset time) => new(GameAnalytics.Service, e.IsSource ? "Source" : "Sink", "",
        [("currency", e.Currency), ("amount", e.Amount), ("item_type", e.ItemType), ("item_id", e.ItemId)], time);

    /// <summary>SAVE: the names are the server's. Rooms below this one write their errors straight into the journal: secrets go here at the latest.</summary>
    public string ToJson() => JsonSerializer.Serialize(new
    {
        service = Service, kind = Kind, time = Time,
        detail = Redaction.Of(Detail) is var said && said.Length > LongestDetail ? said[..LongestDetail] : said,
        values = new OrderedDictionary<string, object?>(Values?.Select(value => KeyValuePair.Create(value.Name, value.Value)) ?? []),
    }, json);
}
