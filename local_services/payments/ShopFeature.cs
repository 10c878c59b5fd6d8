using System.Text.Json.Nodes;

namespace Wemble.LocalServices;

/// <summary>
/// Sends the shop's products to games that start. They are the same as in the game's own content, but the dialog after a lost level only
/// sells products that the server has sent.
/// </summary>
sealed class ShopFeature : Feature
{
    static readonly string[] folders = ["data/ShopBundlesAndSingles/BundleModels/Wemble", "data/ShopBundlesAndSingles/SingleModels/Wemble"];

    public override void AddToStartUp(World world, StartUpSections reply)
    {
        reply.Cohort["shop_items_v2"] = new JsonArray([.. folders.SelectMany(folder => Products(world.Content, folder))]);
        reply.Cohort["quick_shop"] = new JsonObject { ["is_active"] = 1 };
    }

    static IEnumerable<JsonNode> Products(BuiltContent content, string folder) =>
        Directory.EnumerateFiles(Path.Combine(content.Folder, folder))
        .Order(StringComparer.Ordinal).Select(file => content.Tree($"{folder}/{Path.GetFileNameWithoutExtension(file)}"));
}
