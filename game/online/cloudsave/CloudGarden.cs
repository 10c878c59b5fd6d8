using System.Text.Json;
using System.Text.Json.Nodes;

namespace Wemble.Online;

/// <summary>A garden as it was uploaded, with what its player knows it by.</summary>
/// <param name="Stamp">Its <see cref="GardenStamp"/>.</param>
/// <param name="Line">Of the stamps before; null where an older version of the game has uploaded it, which knew none.</param>
public sealed record CloudGarden(string Payload, string Stamp, string? Line, int Level, int Day, int Coins, DateTimeOffset? LastPlayed)
{
    /// <summary>This version of the game would lose some of it, and must neither take it nor upload over it.</summary>
    public bool IsOfNewerGame { get; private init; }

    /// <summary>None where an older version of the game has uploaded it.</summary>
    internal GardenDataMarshal Values() => RemoteEntry.Parse<GardenDataMarshal>(JsonNode.Parse(Payload)![nameof(GardenDataMarshal)]?.ToJsonString() ?? "") ?? new();

    /// <summary>Null where there is none, or it can't be read.</summary>
    internal static CloudGarden? Read(string? payload, string stamp = "")
    {
        try
        {
            if (string.IsNullOrWhiteSpace(payload) || JsonNode.Parse(payload) is not JsonObject { Count: > 0 } parts) return null;
            var stock = parts[nameof(MetaInventoryDataMarshal)];
            int level = stock?[nameof(MetaInventoryDataMarshal.LastLevel)]?.GetValue<int>() ?? 1, coins = stock?[nameof(MetaInventoryDataMarshal.Coin)]?.GetValue<int>() ?? 0;
            int day = parts["TaskAndDayDataMarshal"]?["CurrentDay"]?.GetValue<int>() ?? 1;
            var values = parts[nameof(GardenDataMarshal)]?[nameof(GardenDataMarshal.Plain)];
            var texts = values?[nameof(GardenDataMarshal.Values.Texts)];
            bool isDated = long.TryParse(texts?[GardenStamp.TimeKey]?.GetValue<string>(), out long time);
            return new(payload, stamp, texts?[GardenStamp.HistoryKey]?.GetValue<string>(), level, day, coins, isDated ? DateTimeOffset.FromFileTime(time).ToUniversalTime() : null)
            {
                IsOfNewerGame = GardenFormat.IsNewer(values?[nameof(GardenDataMarshal.Values.Whole)]?[GardenFormat.Key]?.GetValue<int>() ?? 0),
            };
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException or FormatException or ArgumentException) { return null; }
    }
}
