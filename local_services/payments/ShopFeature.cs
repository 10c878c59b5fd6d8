using System.Text.Json.Nodes;

namespace Wemble.LocalServices;

/// <summary>Tells a starting game the shop's products, from its own content. Without them the lose dialog sells nothing.</summary>
sealed class ShopFeature : Feature
{
    static readonly string[] folders = ["data/ShopBundlesAndSingles/BundleModels/Wemble", "data/ShopBundlesAndSingles/SingleModels/Wemble"];

    public override void AddToStartUp(World world, StartUpSections reply)
    {
        reply.Cohort["shop_items_v2"] = new JsonArray([.. folders.SelectMany(folder => Products(world.Content, folder))]);
        reply.Cohort["quick_shop"] = new JsonObject { ["is_active"] = 1 };
    }

    static IEnumerable<JsonNode> Products(BuiltContent content, string folder) => Directory.EnumerateFiles(Path.Combine(content.Folder, folder))
        .Order(StringComparer.Ordinal).Select(file => content.Tree($"{folder}/{Path.GetFileNameWithoutExtension(file)}"));
}
