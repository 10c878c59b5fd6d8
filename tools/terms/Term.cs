using System.Text.Json;
using System.Text.Json.Serialization;

namespace Wemble.ContentBuilder;

/// <summary>A text of the game in all languages, as it is written in <c>content/texts</c>.</summary>
sealed class Term
{
    [JsonPropertyName("fa")] public string Persian { get; init; } = "";
    [JsonPropertyName("en")] public string English { get; init; } = "";

    /// <summary>A note for translators: where the text is shown, or what is filled into its places. The game doesn't use it.</summary>
    [JsonPropertyName("note")] public string? Note { get; init; }

    static readonly JsonSerializerOptions strict = new() { UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow };

    /// <summary>Reads all terms of a file in their order. Entries that aren't terms are left out.</summary>
    /// <param name="reportMistake">Gets the line of each mistake, and what is wrong there.</param>
    public static List<(string Key, Term Term, int Line)> ReadAll(string json, Action<int, string>? reportMistake = null)
    {
        List<(string, Term, int)> terms = [];
        try
        {
            using var document = JsonDocument.Parse(json);
            if (document.RootElement.ValueKind != JsonValueKind.Object)
            {
                reportMistake?.Invoke(1, "a file of texts begins with { and ends with }");
                return terms;
            }
            foreach (var property in document.RootElement.EnumerateObject())
            {
                int line = LineOf(property.Name, json);
                var term = Read(property, out string mistake);
                if (term != null) terms.Add((property.Name, term, line));
                else reportMistake?.Invoke(line, mistake);
            }
        }
        catch (JsonException e)
        {
            int line = (int)(e.LineNumber ?? 0) + 1;  // the exception counts lines from 0
            reportMistake?.Invoke(line, e.Message.Split(" LineNumber:")[0]);
        }
        return terms;
    }

    /// <summary>Returns null if the entry is no term. The mistake then says why.</summary>
    static Term? Read(JsonProperty property, out string mistake)
    {
        mistake = $$"""'{{property.Name}}' is no text: write { "fa": "...", "en": "..." }""";
        try
        {
            var term = property.Value.Deserialize<Term>(strict);
            // The file may contain null in place of a text.
            return term is { Persian: not null, English: not null } ? term : null;
        }
        catch (JsonException e)
        {
            mistake += $" ({e.Message.Split(" Path:")[0]})";
            return null;
        }
    }

    /// <summary>Returns the first line that contains the key. The JSON parser doesn't tell it.</summary>
    static int LineOf(string key, string json)
    {
        int position = json.IndexOf($"\"{key}\"", StringComparison.Ordinal);
        return position < 0 ? 1 : json.AsSpan(0, position).Count('\n') + 1;
    }
}
