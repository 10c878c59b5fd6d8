using System.Text.Json;

namespace Wemble.AdsAnalytics;

/// <summary>One event that is reported to one service.</summary>
sealed record Report(string Service, string Kind, string Detail, IReadOnlyList<(string Name, object? Value)>? Values, DateTimeOffset Time)
{
    const int MaxDetailLength = 8000;

    static readonly JsonSerializerOptions jsonOptions = new()
    {
        NumberHandling = System.Text.Json.Serialization.JsonNumberHandling.AllowNamedFloatingPointLiterals,
    };

    public static Report Of(GameEvent e, DateTimeOffset time) => new(e.Service, e.Name, e.Detail, e.Values, time);

    public static Report Of(ResourceEvent e, DateTimeOffset time) => new(GameAnalytics.Service, e.IsSource ? "Source" : "Sink", "",
        [("currency", e.Currency), ("amount", e.Amount), ("item_type", e.ItemType), ("item_id", e.ItemId)], time);

    /// <summary>Writes the report as JSON for the server. Don't change the names in it, because the server reads them.</summary>
    public string ToJson()
    {
        // Errors from other parts of the game may contain passwords and tokens. They are removed here.
        string detail = Redaction.Of(Detail);
        if (detail.Length > MaxDetailLength) detail = detail[..MaxDetailLength];
        var values = Values?.Select(value => KeyValuePair.Create(value.Name, value.Value)) ?? [];
        return JsonSerializer.Serialize(new
        {
            service = Service,
            kind = Kind,
            time = Time,
            detail,
            values = new OrderedDictionary<string, object?>(values),
        }, jsonOptions);
    }
}
