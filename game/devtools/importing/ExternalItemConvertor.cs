using Wemble.Board;
using Wemble.Level;

namespace Wemble.DevTools;

/// <summary>What the foreign format's items are here. Null: the table has nothing for it.</summary>
static class ExternalItemConvertor
{
    const string Tile = "Cookie", Candy = "ColoredBlockerWithGravity";
    const int Blue = 2;

    sealed record Kind(ContentType Content, ItemType? Target = null, SpawnType? Spawn = null);

    static readonly ContentColor[] colours =
        [ContentColor.Red, ContentColor.Orange, ContentColor.Blue, ContentColor.Yellow, ContentColor.Green, ContentColor.Purple, ContentColor.All];

    static Kind? KindOf(string? id) => id switch
    {
        "PopCorn" => new(ContentType.Ballon, ItemType.Balloon, SpawnType.Ballon),
        "Cage" => new(ContentType.Chain, ItemType.Chain),
        "Bomb" => new(ContentType.Bomb),
        "BlockerWithGravityDispenser" => new(ContentType.Pump),
        "EndlessCollectorPiece" => new(ContentType.Ladybug, ItemType.Ladybug),
        "HardBlockerNoGravity" => new(ContentType.SpiderWeb, ItemType.SpiderWeb),
        "MegaDrop" => new(ContentType.WatermelonGiant, ItemType.WatermelonGiant, SpawnType.Watermelon),
        "SpaceRocket" => new(ContentType.SoftDrink, ItemType.SoftDrink),
        "Bubble" => new(ContentType.Bubble, ItemType.Bubble),
        "BlockerWithGravity4Hp" => new(ContentType.Icecream, ItemType.IceCream, SpawnType.IceCream),
        "ConsecutiveBlocker" => new(ContentType.RingBox, ItemType.RingBox),
        "HardBlocker" => new(ContentType.PineCone, ItemType.PineCone, SpawnType.PineCone),
        "BlockerWithGravityColorable" => new(ContentType.Chicks, ItemType.Chicks, SpawnType.Chicks),
        "ColoredBlocker" => new(ContentType.CrateColored, ItemType.ColoredCrate),
        "BlockerWithGravity2Hp" => new(ContentType.Blossom, ItemType.Blossom, SpawnType.Blossom),
        "SpreadingBlocker" => new(ContentType.Buxus, ItemType.Buxus),
        "ContiguousBlocker" => new(ContentType.Lantern),
        "MegaBlockerPiece" => new(ContentType.EggBasket, ItemType.Egg),
        "Rock" => new(ContentType.Crate, ItemType.Crate),
        "MegaMultiColorPiece" => new(ContentType.YarnBasket, ItemType.YarnItem),
        Tile => new(ContentType.ColorTile),
        "ConsecutiveBlockerWithGravity" => new(ContentType.Snail, ItemType.Snail, SpawnType.Snail),
        "LayerCake" => new(ContentType.Sunflower, ItemType.Sunflower, SpawnType.Sunflower),
        "GoldNugget" => new(ContentType.CratePot, ItemType.PotCrate),
        "Cell" => new(ContentType.Empty),
        "Milk" => new(ContentType.Watermelon, ItemType.Watermelon, SpawnType.Watermelon),
        Candy => new(ContentType.Candy, ItemType.Candy),
        "MegaHardBlocker" => new(ContentType.CatStatue, ItemType.CatStatue),
        _ => null,
    };

    public static ContentType? Content(string? id) => KindOf(id)?.Content;

    public static ItemType? Target(string? id, int colour) => id == Tile ? Enum.Parse<ItemType>($"SolidColor{Plain(colour)}") : KindOf(id)?.Target;

    public static SpawnType? Spawn(string? id, int colour) => id switch
    {
        Tile => Enum.Parse<SpawnType>($"{Plain(colour)}"),
        Candy => Enum.Parse<SpawnType>($"Candy{Plain(colour)}"),
        _ => KindOf(id)?.Spawn,
    };

    public static ContentColor Colour(Colorable? colorable) => colorable == null ? ContentColor.None : colours.ElementAtOrDefault(colorable.ColorId ?? 0);

    /// <summary>These three count their layers up as they are hit.</summary>
    public static int GetLayer(ContentType content, Health? health) =>
        (health == null ? 1 : health.HitPoints ?? 0) is var hits && content is ContentType.Blossom or ContentType.Icecream or ContentType.Candy ? 4 - hits : hits;

    static ContentColor Plain(int colour) => colours[colour is >= 0 and <= 5 ? colour : Blue];
}
