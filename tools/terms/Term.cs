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

    /// <summary>The terms of a file in its order, doubles too: a dictionary would hide them. What is no term is left out.</summary>
    /// <param name="wrong">Is told the line and what is wrong there.</param>
    public static List<(string Key, Term Term, int Line)> ReadAll(string json, Action<int, string>? wrong = null)
    {
        List<(string, Term, int)> terms = [];
        try
        {
            using var document = JsonDocument.Parse(json);
            if (document.RootElement.ValueKind != JsonValueKind.Object) wrong?.Invoke(1, "a file of texts begins with { and ends with }");
            else
                foreach (var property in document.RootElement.EnumerateObject())
                    if (Read(property, out string fault) is { } term) terms.Add((property.Name, term, LineOf(property.Name, json)));
                    else wrong?.Invoke(LineOf(property.Name, json), fault);
        }
        catch (JsonException e) { wrong?.Invoke((int)(e.LineNumber ?? 0) + 1, e.Message.Split(" LineNumber:")[0]); }
        return terms;
    }

    static Term? Read(JsonProperty property, out string fault)
    {
        fault = $$"""'{{property.Name}}' is no text: write { "fa": "...", "en": "..." }""";
        try { return property.Value.Deserialize<Term>(strict) is { Persian: not null, English: not null } term ? term : null; }
        catch (JsonException e)
        {
            fault += $" ({e.Message.Split(" Path:")[0]})";
            return null;
        }
    }

    static int LineOf(string key, string text)
    {
        int at = text.IndexOf($"\"{key}\"", StringComparison.Ordinal);
        return at < 0 ? 1 : text.AsSpan(0, at).Count('\n') + 1;
    }
}
