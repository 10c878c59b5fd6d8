using System.Text.Json;
using System.Text.Json.Serialization;

namespace Wemble.DevTools;

/// <summary>A level in the foreign format, from which levels can be imported. Some of its texts contain JSON themselves.</summary>
public sealed class ExternalLevelModel
{
    [JsonPropertyName("collectGoals")] public List<GoalConfig?>? CollectGoals { get; init; }
    [JsonPropertyName("defaultSpawnTypes")] public List<LevelSpawnModel?>? LevelSpawnModels { get; init; }
    public int? Moves { get; init; }
    [JsonPropertyName("elements")] public List<LevelElements?>? LevelElements { get; init; }

    /// <summary>Reads an object from JSON. A missing or empty text gives an empty object.</summary>
    /// <param name="place">Where the text stands in the level. This is used in the error message.</param>
    /// <exception cref="FormatException">The text isn't valid JSON. The message says where the mistake is.</exception>
    public static T Read<T>(string? json, string place) where T : new()
    {
        if (string.IsNullOrWhiteSpace(json)) return new();
        try
        {
            return JsonSerializer.Deserialize<T>(json) ?? new();
        }
        catch (JsonException e)
        {
            string problem = e.Message.Split(" Path:")[0];  // the rest of the message names the path and the line again
            throw new FormatException($"{place}, line {e.LineNumber + 1}, at {e.Path}: {problem}");
        }
    }
}

public sealed record GoalConfig(ExternalKind? type, int? goal);

public sealed record LevelSpawnModel(
    [property: JsonPropertyName("type")] ExternalKind? Type, [property: JsonPropertyName("weight")] float? Weight);

/// <summary>A kind of item: one that a goal asks for, or one that falls in from above.</summary>
/// <param name="data">JSON with the item's colour.</param>
public sealed record ExternalKind(string? id, string? data);

public sealed record LevelElements([property: JsonPropertyName("id")] string? ID, [property: JsonPropertyName("json")] string? Json);

/// <summary>What the JSON text of an element contains. The JSON text of an <see cref="ExternalKind"/> only has the colour.</summary>
public sealed class LevelElementsData
{
    public BoardPosition? BoardPosition { get; init; }
    public Colorable? Colorable { get; init; }
    public Health? Health { get; init; }
    [JsonIgnore] public string? ID { get; set; }  // copied from the element, because its JSON text doesn't contain it
}

/// <summary>A cell of the foreign board. Unlike in this game, Y grows upwards.</summary>
public sealed record BoardPosition([property: JsonPropertyName("x")] int X, [property: JsonPropertyName("y")] int Y);

/// <param name="ColorId">0 red, 1 orange, 2 blue, 3 yellow, 4 green, 5 purple, 6 any colour.</param>
public sealed record Colorable([property: JsonPropertyName("Color")] int? ColorId);

public sealed record Health([property: JsonPropertyName("Hitpoints")] int? HitPoints)
{
    [JsonIgnore] public int HitsLeft => HitPoints ?? 0;
}
