using System.Text.Json;
using System.Text.Json.Nodes;

namespace Wemble.Online;

/// <summary>A garden in the form in which it is uploaded, with the numbers by which the player recognises it.</summary>
/// <param name="Payload">The whole garden, as JSON.</param>
/// <param name="Stamp">Its <see cref="GardenStamp"/>.</param>
/// <param name="History">Its earlier stamps. Null if it was uploaded by an older version of the game, which kept none.</param>
public sealed record CloudGarden(string Payload, string Stamp, string? History, int Level, int Day, int Coins, DateTimeOffset? LastPlayed)
{
    /// <summary>
    /// Whether a newer version of the game has uploaded it. This version would lose some of its values, so it must neither load nor replace
    /// it.
    /// </summary>
    public bool IsOfNewerGame { get; private init; }

    /// <summary>The garden's stored values. They are empty if an older version of the game has uploaded it.</summary>
    internal GardenDataMarshal ReadValues()
    {
        var values = JsonNode.Parse(Payload)![nameof(GardenDataMarshal)];
        return RemoteEntry.Parse<GardenDataMarshal>(values?.ToJsonString() ?? "") ?? new();
    }

    /// <param name="stamp">The garden's <see cref="GardenStamp"/>, which the server stores beside the payload.</param>
    /// <returns>Null if there is no garden, or it can't be read.</returns>
    internal static CloudGarden? Read(string? payload, string stamp = "")
    {
        if (string.IsNullOrWhiteSpace(payload)) return null;
        try
        {
            // The payload has a part for each marshal, a class that saves one group of values.
            if (JsonNode.Parse(payload) is not JsonObject { Count: > 0 } parts) return null;
            var stock = parts[nameof(MetaInventoryDataMarshal)];
            int level = stock?[nameof(MetaInventoryDataMarshal.LastLevel)]?.GetValue<int>() ?? 1;
            int coins = stock?[nameof(MetaInventoryDataMarshal.Coin)]?.GetValue<int>() ?? 0;
            // Without nameof, because the code of the cloud save must not depend on the classes of the story.
            int day = parts["TaskAndDayDataMarshal"]?["CurrentDay"]?.GetValue<int>() ?? 1;

            var unencryptedValues = parts[nameof(GardenDataMarshal)]?[nameof(GardenDataMarshal.Plain)];
            var texts = unencryptedValues?[nameof(GardenDataMarshal.Values.Texts)];
            var wholeNumbers = unencryptedValues?[nameof(GardenDataMarshal.Values.Whole)];
            string? history = texts?[GardenStamp.HistoryKey]?.GetValue<string>();
            bool hasTime = long.TryParse(texts?[GardenStamp.TimeKey]?.GetValue<string>(), out long fileTime);
            DateTimeOffset? lastPlayed = hasTime ? DateTimeOffset.FromFileTime(fileTime).ToUniversalTime() : null;
            int format = wholeNumbers?[GardenFormat.Key]?.GetValue<int>() ?? 0;
            return new(payload, stamp, history, level, day, coins, lastPlayed) { IsOfNewerGame = GardenFormat.IsNewer(format) };
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException or FormatException or ArgumentException) { return null; }
    }
}
