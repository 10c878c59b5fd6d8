using System.Text.Json;
using System.Text.Json.Serialization;

namespace Wemble.DevTools;

/// <summary>A level in the foreign format that can be imported. Some of its texts hold JSON again.</summary>
public sealed class ExternalLevelModel
{
    [JsonPropertyName("collectGoals")] public List<GoalConfig?>? CollectGoals { get; init; }
    [JsonPropertyName("defaultSpawnTypes")] public List<LevelSpawnModel?>? LevelSpawnModels { get; init; }
    public int? Moves { get; init; }
    [JsonPropertyName("elements")] public List<LevelElements?>? LevelElements { get; init; }

    /// <summary>No text counts as an empty object.</summary>
    /// <exception cref="FormatException">Names the place.</exception>
    public static T Read<T>(string? json, string place) where T : new()
    {
        try { return string.IsNullOrWhiteSpace(json) ? new() : JsonSerializer.Deserialize<T>(json) ?? new(); }
        catch (JsonException e) { throw new FormatException($"{place}, line {e.LineNumber + 1}, at {e.Path}: {e.Message.Split(" Path:")[0]}"); }
    }
}

public sealed record GoalConfig(ExternalKind? type, int? goal);

public sealed record LevelSpawnModel([property: JsonPropertyName("type")] ExternalKind? Type, [property: JsonPropertyName("weight")] float? Weight);

/// <summary>What a goal asks for, or what is spawned.</summary>
public sealed record ExternalKind(string? id, string? data);

public sealed record LevelElements([property: JsonPropertyName("id")] string? ID, [property: JsonPropertyName("json")] string? Json);

/// <summary>What stands in an element's own JSON; a kind's data holds the colour alone.</summary>
public sealed class LevelElementsData
{
    public BoardPosition? BoardPosition { get; init; }
    public Colorable? Colorable { get; init; }
    public Health? Health { get; init; }
    [JsonIgnore] public string? ID { get; set; }
}

/// <summary>Y grows upwards.</summary>
public sealed record BoardPosition([property: JsonPropertyName("x")] int X, [property: JsonPropertyName("y")] int Y);

/// <param name="ColorId">Red, orange, blue, yellow, green, purple, any: from 0.</param>
public sealed record Colorable([property: JsonPropertyName("Color")] int? ColorId);

public sealed record Health([property: JsonPropertyName("Hitpoints")] int? HitPoints);
