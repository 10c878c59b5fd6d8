using Wemble.Board;
using Wemble.Level;

namespace Wemble.DevTools;

/// <summary>
/// Translates the items of the foreign level format into items of this game. Content, Target and Spawn return null for an item that
/// <see cref="Translate"/> doesn't list.
/// </summary>
static class ExternalItemConvertor
{
    const string TileId = "Cookie", CandyId = "ColoredBlockerWithGravity";

    /// <summary>The foreign number of blue, which stands in for unknown colours.</summary>
    const int BlueId = 2;

    /// <summary>What one foreign item is called in this game: in a cell, as a target, and when it falls in from above.</summary>
    sealed record Translation(ContentType Content, ItemType? Target = null, SpawnType? Spawn = null);

    /// <summary>The colours in the order of the foreign format's numbers.</summary>
    static readonly ContentColor[] colours =
    [
        ContentColor.Red, ContentColor.Orange, ContentColor.Blue, ContentColor.Yellow, ContentColor.Green, ContentColor.Purple,
        ContentColor.All,
    ];

    static Translation? Translate(string? id) => id switch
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
        TileId => new(ContentType.ColorTile),
        "ConsecutiveBlockerWithGravity" => new(ContentType.Snail, ItemType.Snail, SpawnType.Snail),
        "LayerCake" => new(ContentType.Sunflower, ItemType.Sunflower, SpawnType.Sunflower),
        "GoldNugget" => new(ContentType.CratePot, ItemType.PotCrate),
        "Cell" => new(ContentType.Empty),
        "Milk" => new(ContentType.Watermelon, ItemType.Watermelon, SpawnType.Watermelon),
        CandyId => new(ContentType.Candy, ItemType.Candy),
        "MegaHardBlocker" => new(ContentType.CatStatue, ItemType.CatStatue),
        _ => null,
    };

    public static ContentType? Content(string? id) => Translate(id)?.Content;

    public static ItemType? Target(string? id, int colourId)
    {
        if (id == TileId) return Enum.Parse<ItemType>($"SolidColor{TileColour(colourId)}");
        return Translate(id)?.Target;
    }

    public static SpawnType? Spawn(string? id, int colourId) => id switch
    {
        TileId => Enum.Parse<SpawnType>($"{TileColour(colourId)}"),
        CandyId => Enum.Parse<SpawnType>($"Candy{TileColour(colourId)}"),
        _ => Translate(id)?.Spawn,
    };

    public static ContentColor Colour(Colorable? colorable)
    {
        if (colorable == null) return ContentColor.None;
        return colours.ElementAtOrDefault(colorable.ColorId ?? 0);
    }

    /// <summary>Converts the hits that an item still needs into its layer in this game.</summary>
    public static int GetLayer(ContentType content, Health? health)
    {
        int hitsLeft = health?.HitsLeft ?? 1;  // items without health are cleared by one hit

        // In this game, the layer of these three goes up with each hit: it is 1 while three hits are left, and 3 before the last one. The
        // layer of all others is the number of hits left.
        bool countsUp = content is ContentType.Blossom or ContentType.Icecream or ContentType.Candy;
        return countsUp ? 4 - hitsLeft : hitsLeft;
    }

    /// <summary>One of the six colours that a tile can have.</summary>
    static ContentColor TileColour(int colourId) => colours[colourId is >= 0 and <= 5 ? colourId : BlueId];
}
