using System.Text.Json;
using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

/// <summary>Data files as people write them: with comments, and a comma after the last entry.</summary>
static class DataFile
{
    public static readonly JsonDocumentOptions Reading = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    /// <summary>Null where there is no such file, or no JSON in it: <see cref="DataStep"/> reports that.</summary>
    public static JsonNode? Data(this Workshop shop, string file, bool ignoresCase = false)
    {
        try { return shop.Has(file) ? JsonNode.Parse(shop.Read(file), new() { PropertyNameCaseInsensitive = ignoresCase }, Reading) : null; }
        catch (JsonException) { return null; }
    }

    public static void Check(this Workshop shop, string file, Func<JsonNode, IEnumerable<string>> faultsOf)
    {
        if (shop.Data(file) is not { } data) return;
        foreach (string fault in faultsOf(data)) shop.Mistake(file, 1, fault);
    }

    /// <summary>None where there is no list.</summary>
    public static IEnumerable<JsonNode> Entries(JsonNode? list) => (list as JsonArray)?.OfType<JsonNode>() ?? [];
}
