using System.Text.Json;
using System.Text.Json.Nodes;

namespace Wemble.Online;

/// <summary>A garden as it was uploaded, with what its player knows it by.</summary>
/// <param name="Number">Of its upload.</param>
/// <param name="LastPlayed">Null where an older version of the game has uploaded it.</param>
public sealed record CloudGarden(string Payload, int Number, string Stamp, int Level, int Day, DateTimeOffset? LastPlayed)
{
    /// <summary>Null where there is none, or it can't be read.</summary>
    internal static CloudGarden? Read(string? payload, int number = 0, string stamp = "")
    {
        try
        {
            if (string.IsNullOrWhiteSpace(payload) || JsonNode.Parse(payload) is not JsonObject { Count: > 0 } parts) return null;
            int level = parts[nameof(MetaInventoryDataMarshal)]?[nameof(MetaInventoryDataMarshal.LastLevel)]?.GetValue<int>() ?? 1;
            int day = parts["TaskAndDayDataMarshal"]?["CurrentDay"]?.GetValue<int>() ?? 1;
            string? played = parts[nameof(GardenDataMarshal)]?[nameof(GardenDataMarshal.Plain)]?[nameof(GardenDataMarshal.Values.Texts)]?[GardenStamp.TimeKey]?.GetValue<string>();
            return new(payload, number, stamp, level, day, long.TryParse(played, out long time) ? DateTimeOffset.FromFileTime(time).ToUniversalTime() : null);
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException or FormatException or ArgumentException) { return null; }
    }
}
