using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using static Wemble.ContentBuilder.DataFile;

namespace Wemble.ContentBuilder;

/// <summary>
/// Gathers the one list of what is sold for money. A seller's Sells.json says where its own files keep sku, price, name, picture and count:
/// <c>{key}</c> stands for that member of any object in the files of its folder, <c>{list.0.key}</c> for one further inside.
/// </summary>
sealed partial class ProductStep : IBuildStep
{
    public const string FileName = "Sells.json";

    [GeneratedRegex(@"\{([\w.]+)\}")] private static partial Regex Hole();

    /// <summary>One entry of a Sells.json.</summary>
    public sealed record Form(string sku, string price, string name, string picture, string count = "");

    sealed record Product(string sku, string name, int price, string picture, int count);

    public void Build(BuildContext context)
    {
        var products = new SortedDictionary<string, Product>(StringComparer.Ordinal);
        foreach (string sells in context.Files("data", FileName))
        {
            var forms = Entries(context.Data(sells)).OfType<JsonObject>().ToArray();
            int before = products.Count;
            foreach (string file in context.Files(Path.GetDirectoryName(sells)!, "*.json").Where(file => Path.GetFileName(file) != FileName))
                foreach (var entry in Objects(context.Data(file)))
                    foreach (var form in forms) Gather(context, file, form, entry, products);
            if (products.Count == before) context.AddMistake(sells, 1, "no product is found: its words in braces must be members of the files beside it");
        }
        context.Write("data/Products.json", JsonSerializer.SerializeToUtf8Bytes(products.Values));
    }

    static void Gather(BuildContext context, string file, JsonObject form, JsonObject entry, SortedDictionary<string, Product> products)
    {
        if (Filled(form["sku"], entry) is not { Length: > 0 } sku || !double.TryParse(Filled(form["price"], entry), out double price)) return;
        var product = new Product(sku, Filled(form["name"], entry) ?? sku, (int)price, Filled(form["picture"], entry) ?? "",
            int.TryParse(Filled(form["count"], entry), out int count) ? count : 0);
        if (!products.TryAdd(sku, product) && products[sku].price != product.price)
            context.AddMistake(file, 1, $"'{sku}' costs {product.price} here and {products[sku].price} elsewhere: give it one price, or this product a sku of its own");
        if (entry["is_bundle"]?.GetValueKind() == JsonValueKind.True && product.picture.StartsWith("shop-bundle", StringComparison.Ordinal) && context.Files("pictures", product.picture + ".svg") is [])
            context.AddMistake(file, 1, $"the bundle '{sku}' has no picture: draw '{product.picture}.svg'");
        foreach (var kind in Entries(entry["shop_items"]).Select(reward => reward["type"]?.ToString()).Where(kind => !CanBeGiven(kind)))
            context.AddMistake(file, 1, $"'{sku}' holds a reward of kind {kind}, which the shop can't give: use 10 (coins) to 110, in steps of 10, 140 (the golden ticket) or 150 (the event currency)");
    }

    static bool CanBeGiven(string? kind) => int.TryParse(kind, out int number) && number is >= 0 and <= 110 or 140 or 150 && number % 10 == 0;

    /// <summary>Null where the entry lacks a member that the form names.</summary>
    static string? Filled(JsonNode? form, JsonObject entry) =>
        form?.ToString() is { } text && Hole().Matches(text).All(hole => Inside(entry, hole.Groups[1].Value) is JsonValue)
            ? Hole().Replace(text, hole => Inside(entry, hole.Groups[1].Value)!.ToString()) : null;

    static JsonNode? Inside(JsonNode? node, string path) => path.Split('.').Aggregate(node, (part, key) => part switch
    {
        JsonObject members => members[key],
        JsonArray list => list.ElementAtOrDefault(int.Parse(key, CultureInfo.InvariantCulture)),
        _ => null,
    });

    static IEnumerable<JsonObject> Objects(JsonNode? node) => node switch
    {
        JsonObject members => members.SelectMany(member => Objects(member.Value)).Prepend(members),
        JsonArray list => list.SelectMany(Objects),
        _ => [],
    };
}
