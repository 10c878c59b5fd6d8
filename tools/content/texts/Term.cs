using System.Text.Json;
using System.Text.Json.Serialization;

namespace Wemble.ContentBuilder;

/// <summary>One text in all languages, as people write it.</summary>
sealed class Term
{
    [JsonPropertyName("fa")] public string Persian { get; init; } = "";
    [JsonPropertyName("en")] public string English { get; init; } = "";

    /// <summary>For translators: where it stands, what fills its places.</summary>
    [JsonPropertyName("note")] public string? Note { get; init; }

    static readonly JsonSerializerOptions strict = new() { UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow };

    /// <summary>The terms of a file in its order, doubles too: a dictionary would hide them.</summary>
    public static IEnumerable<(string Key, Term Term)> ReadAll(string json)
    {
        using var document = JsonDocument.Parse(json);
        foreach (var property in document.RootElement.EnumerateObject())
            yield return (property.Name, property.Value.Deserialize<Term>(strict)!);
    }
}
