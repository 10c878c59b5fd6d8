using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using static Wemble.ContentBuilder.DataFile;

namespace Wemble.ContentBuilder;

/// <summary>
/// Writes the list of all products that are sold for real money. Each feature keeps its products in files with member names of its own, so
/// templates in a file Sells.json beside them say where sku, price, name, picture and count are found: <c>{key}</c> stands for a member of
/// an object, <c>{list.0.key}</c> for one further inside. Each object that has a sku and a price is a product.
/// </summary>
sealed partial class ProductStep : IBuildStep
{
    public const string TemplateFileName = "Sells.json";

    [GeneratedRegex(@"\{([\w.]+)\}")] private static partial Regex Placeholder();

    /// <summary>An entry of a Sells.json: texts with placeholders, from which a product is made. Only used to check the file.</summary>
    public sealed record Template(string sku, string price, string name, string picture, string count = "");

    sealed record Product(string sku, string name, int price, string picture, int count);

    /// <summary>Collects everything that players can buy for real money in one list.</summary>
    public void Build(BuildContext context)
    {
        var products = new SortedDictionary<string, Product>(StringComparer.Ordinal);
        foreach (string templateFile in context.Files("data", TemplateFileName))
        {
            // With the template { "sku": "{id}", "price": "{cost}" }, a product's sku is in its member "id", and its price in "cost".
            var templates = Entries(context.ReadJson(templateFile)).OfType<JsonObject>().ToArray();
            int countBefore = products.Count;
            // The templates apply to the data files in the same folder and its subfolders.
            string folder = Path.GetDirectoryName(templateFile)!;
            foreach (string file in context.Files(folder, "*.json").Where(file => Path.GetFileName(file) != TemplateFileName))
            {
                foreach (var entry in ObjectsIn(context.ReadJson(file)))
                {
                    foreach (var template in templates) AddProduct(context, file, template, entry, products);
                }
            }
            if (products.Count == countBefore)
                context.AddMistake(templateFile, 1, "no product is found: its words in braces must be members of the files beside it");
        }
        context.Write("data/Products.json", JsonSerializer.SerializeToUtf8Bytes(products.Values));
    }

    /// <summary>
    /// Adds the product that an entry of a data file describes, and reports its mistakes. Does nothing if the entry has no sku or no price.
    /// </summary>
    /// <param name="template">In <c>"sku": "{id}"</c>, the entry's member "id" replaces the placeholder.</param>
    static void AddProduct(
        BuildContext context, string file, JsonObject template, JsonObject entry, SortedDictionary<string, Product> products)
    {
        string? sku = Find("sku");
        if (string.IsNullOrEmpty(sku)) return;
        if (!double.TryParse(Find("price"), out double price)) return;
        _ = int.TryParse(Find("count"), out int count);  // 0 if there is none
        var product = new Product(sku, Find("name") ?? sku, (int)price, Find("picture") ?? "", count);

        bool isNew = products.TryAdd(sku, product);
        if (!isNew && products[sku].price != product.price)
        {
            string prices = $"{product.price} here and {products[sku].price} elsewhere";
            context.AddMistake(file, 1, $"'{sku}' costs {prices}: give it one price, or this product a sku of its own");
        }
        CheckBundlePicture(context, file, entry, product);
        CheckRewards(context, file, entry, sku);

        string? Find(string member) => FillPlaceholders(template[member], entry);
    }

    /// <summary>
    /// Reports a bundle without a picture. The picture's name is made from the bundle's id, so somebody must draw one for each new bundle.
    /// </summary>
    static void CheckBundlePicture(BuildContext context, string file, JsonObject entry, Product product)
    {
        bool isBundle = entry["is_bundle"]?.GetValueKind() == JsonValueKind.True;
        bool namesBundlePicture = product.picture.StartsWith("shop-bundle", StringComparison.Ordinal);
        if (isBundle && namesBundlePicture && context.Files("pictures", product.picture + ".svg") is [])
            context.AddMistake(file, 1, $"the bundle '{product.sku}' has no picture: draw '{product.picture}.svg'");
    }

    /// <summary>Reports rewards that the shop can't give.</summary>
    static void CheckRewards(BuildContext context, string file, JsonObject entry, string sku)
    {
        var kindsOfRewards = Entries(entry["shop_items"]).Select(reward => reward["type"]?.ToString());
        foreach (string? kind in kindsOfRewards.Where(kind => !CanBeGiven(kind)))
        {
            const string Advice = "use 10 (coins) to 110, in steps of 10, 140 (the golden ticket) or 150 (the event currency)";
            context.AddMistake(file, 1, $"'{sku}' holds a reward of kind {kind}, which the shop can't give: {Advice}");
        }
    }

    /// <summary>Whether the shop can give rewards with this number.</summary>
    static bool CanBeGiven(string? kind)
    {
        if (!int.TryParse(kind, out int number)) return false;
        return number % 10 == 0 && number is (>= 10 and <= 110) or 140 or 150;
    }

    /// <summary>Replaces the placeholders of a text with the members of an object.</summary>
    /// <returns>Null if there is no text, or if the object lacks one of the members.</returns>
    static string? FillPlaceholders(JsonNode? textWithPlaceholders, JsonObject entry)
    {
        string? text = textWithPlaceholders?.ToString();
        if (text == null) return null;
        bool hasAllMembers = Placeholder().Matches(text).All(placeholder => FindMember(entry, placeholder.Groups[1].Value) is JsonValue);
        if (!hasAllMembers) return null;
        return Placeholder().Replace(text, placeholder => FindMember(entry, placeholder.Groups[1].Value)!.ToString());
    }

    /// <param name="path">Names of members and indexes of lists, with dots between them.</param>
    static JsonNode? FindMember(JsonNode? node, string path)
    {
        foreach (string key in path.Split('.'))
        {
            node = node switch
            {
                JsonObject members => members[key],
                JsonArray list => list.ElementAtOrDefault(int.Parse(key, CultureInfo.InvariantCulture)),
                _ => null,
            };
        }
        return node;
    }

    /// <summary>All objects in a JSON node, also those inside of others.</summary>
    static IEnumerable<JsonObject> ObjectsIn(JsonNode? node) => node switch
    {
        JsonObject members => members.SelectMany(member => ObjectsIn(member.Value)).Prepend(members),
        JsonArray list => list.SelectMany(ObjectsIn),
        _ => [],
    };
}
