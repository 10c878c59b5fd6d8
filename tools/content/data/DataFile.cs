using System.Text.Json;
using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

/// <summary>Data files as people write them: with comments, and a comma after the last entry.</summary>
static class DataFile
{
    public static readonly JsonDocumentOptions Reading = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    /// <summary>Null where there is no such file, or no JSON in it: <see cref="DataStep"/> reports that.</summary>
    public static JsonNode? Data(this BuildContext context, string file, bool ignoresCase = false)
    {
        try { return context.Has(file) ? JsonNode.Parse(context.Read(file), new() { PropertyNameCaseInsensitive = ignoresCase }, Reading) : null; }
        catch (JsonException) { return null; }
    }

    public static void Check(this BuildContext context, string file, Func<JsonNode, IEnumerable<string>> faultsOf)
    {
        if (context.Data(file) is not { } data) return;
        foreach (string fault in faultsOf(data)) context.AddMistake(file, 1, fault);
    }

    /// <summary>None where there is no list.</summary>
    public static IEnumerable<JsonNode> Entries(JsonNode? list) => (list as JsonArray)?.OfType<JsonNode>() ?? [];
}
