using System.Text.Json;
using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

/// <summary>Helps to read JSON files as people write them: with comments, and with a comma after the last entry.</summary>
static class DataFile
{
    static readonly JsonDocumentOptions jsonWithComments = new()
    {
        CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true,
    };

    /// <returns>Null if there is no such file, or if it isn't valid JSON, which the <see cref="DataStep"/> reports.</returns>
    public static JsonNode? ReadJson(this BuildContext context, string file, bool ignoresCase = false)
    {
        if (!context.Has(file)) return null;
        try
        {
            return JsonNode.Parse(context.Read(file), new() { PropertyNameCaseInsensitive = ignoresCase }, jsonWithComments);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>Reads a file and reports the mistakes that a method finds in it.</summary>
    public static void Check(this BuildContext context, string file, Func<JsonNode, IEnumerable<string>> findFaults)
    {
        var data = context.ReadJson(file);
        if (data == null) return;
        foreach (string fault in findFaults(data)) context.AddMistake(file, 1, fault);
    }

    /// <returns>The entries of a JSON array. Empty if it is anything else.</returns>
    public static IEnumerable<JsonNode> Entries(JsonNode? list) => (list as JsonArray)?.OfType<JsonNode>() ?? [];
}
