using Wemble.Board;

namespace Wemble.Level;

/// <summary>How the words of level files, of the board and of targets translate into each other.</summary>
public static class CoreTypeHelper
{
    /// <summary>Tiles, coloured balloons and candies come in six spawn types each, all in this order.</summary>
    static MatchType ColourAt(int index) => (MatchType)index;

    public static ItemType CovertSpawnTypeToItemType(SpawnType type) => type switch
    {
        >= SpawnType.Yellow and <= SpawnType.Orange => ItemType.SolidColorYellow + (int)type,
        SpawnType.Ballon => ItemType.Balloon,
        SpawnType.Watermelon => ItemType.Watermelon,
        SpawnType.PineCone => ItemType.PineCone,
        SpawnType.Gaz => ItemType.Gaz,
        SpawnType.Sunflower => ItemType.Sunflower,
        SpawnType.Shampoo => ItemType.WaterBucket,
        SpawnType.Snail => ItemType.Snail,
        >= SpawnType.ColorBallonYellow and <= SpawnType.ColorBallonOrange => ItemType.ColoredBalloon,
        SpawnType.Blossom => ItemType.Blossom,
        SpawnType.Chicks => ItemType.Chicks,
        SpawnType.IceCream => ItemType.IceCream,
        >= SpawnType.CandyYellow and <= SpawnType.CandyOrange => ItemType.Candy,
        _ => ItemType.None,
    };

    public static MatchType ConvertToMatchColor(SpawnType type) => type switch
    {
        >= SpawnType.Yellow and <= SpawnType.Orange => ColourAt(type - SpawnType.Yellow),
        >= SpawnType.ColorBallonYellow and <= SpawnType.ColorBallonOrange => ColourAt(type - SpawnType.ColorBallonYellow),
        >= SpawnType.CandyYellow and <= SpawnType.CandyOrange => ColourAt(type - SpawnType.CandyYellow),
        _ => MatchType.None,
    };

    public static bool IsSpwnTypeSolidColor(SpawnItemModel entry) => entry is { Type: >= SpawnType.Yellow and <= SpawnType.Orange };

    public static MatchType GetTileColor(ContentColor colour) => colour switch
    {
        ContentColor.Red => MatchType.Red,
        ContentColor.Green => MatchType.Green,
        ContentColor.Blue => MatchType.Blue,
        ContentColor.Yellow => MatchType.Yellow,
        ContentColor.Purple => MatchType.Purple,
        ContentColor.Orange => MatchType.Orange,
        _ => MatchType.None,
    };

    /// <summary>Null when no item can be made of this content.</summary>
    public static RuntimeTileType? GetLevelTileType(ContentType content) => content switch
    {
        ContentType.Empty => RuntimeTileType.Empty,
        ContentType.ColorTile => RuntimeTileType.SolidColor,
        ContentType.Ballon => RuntimeTileType.Balloon,
        ContentType.Watermelon => RuntimeTileType.Watermelon,
        ContentType.WatermelonGiant => RuntimeTileType.WatermelonGiant,
        ContentType.Crate => RuntimeTileType.Crate,
        ContentType.Blossom => RuntimeTileType.Blossom,
        ContentType.Buxus => RuntimeTileType.Buxus,
        ContentType.PineCone => RuntimeTileType.PineCone,
        ContentType.CrateColored => RuntimeTileType.CrateColored,
        ContentType.BalloonColored => RuntimeTileType.BallonColored,
        ContentType.Ladybug => RuntimeTileType.Ladybug,
        ContentType.EggBasket => RuntimeTileType.EggBasket,
        ContentType.Chain => RuntimeTileType.Chain,
        ContentType.Rocket => RuntimeTileType.Rocket,
        ContentType.Bomb => RuntimeTileType.Bomb,
        ContentType.PinWheel => RuntimeTileType.Pinwheel,
        ContentType.Chicks => RuntimeTileType.Chicks,
        ContentType.YarnBasket => RuntimeTileType.YarnBasket,
        ContentType.Sunflower => RuntimeTileType.Sunflower,
        ContentType.CatStatue => RuntimeTileType.CatStatue,
        ContentType.Gaz => RuntimeTileType.Gaz,
        ContentType.Frog => RuntimeTileType.Frog,
        ContentType.Snail => RuntimeTileType.Snail,
        ContentType.Pump => RuntimeTileType.Pump,
        ContentType.SpiderWeb => RuntimeTileType.SpiderWeb,
        ContentType.RingBox => RuntimeTileType.RingBox,
        ContentType.Icecream => RuntimeTileType.IceCream,
        ContentType.Shampoo => RuntimeTileType.Shampoo,
        ContentType.SoftDrink => RuntimeTileType.SoftDrink,
        ContentType.Lantern => RuntimeTileType.Lantern,
        ContentType.CratePot => RuntimeTileType.CratePot,
        ContentType.Candy => RuntimeTileType.Candy,
        _ => null,
    };

    public static bool IsSolidColorType(ItemType type) => type is >= ItemType.SolidColorYellow and <= ItemType.SolidColorOrange;

    public static bool IsSpecialItem(ItemType type) => type is ItemType.Bomb or ItemType.Rocket or ItemType.DiscoBall;

    /// <summary>The description of what an entry spawns; without an entry, a blue tile.</summary>
    public static RuntimeCellInfo ConvertSpawnItemToCellInfo(SpawnItemModel? entry)
    {
        if (entry == null || TileOf(entry.Type) is not { } tile)
            return new() { TileType = RuntimeTileType.SolidColor, TileColor = MatchType.Blue };
        return new()
        {
            TileType = tile,
            TileColor = ConvertToMatchColor(entry.Type),
            LayerCount = HasLayers(tile) ? entry.layer : 0,
        };
    }

    static RuntimeTileType? TileOf(SpawnType type) => type switch
    {
        >= SpawnType.Yellow and <= SpawnType.Orange => RuntimeTileType.SolidColor,
        SpawnType.Ballon => RuntimeTileType.Balloon,
        SpawnType.Watermelon => RuntimeTileType.Watermelon,
        SpawnType.PineCone => RuntimeTileType.PineCone,
        SpawnType.Gaz => RuntimeTileType.Gaz,
        SpawnType.Sunflower => RuntimeTileType.Sunflower,
        SpawnType.Shampoo => RuntimeTileType.Shampoo,
        SpawnType.Snail => RuntimeTileType.Snail,
        >= SpawnType.ColorBallonYellow and <= SpawnType.ColorBallonOrange => RuntimeTileType.BallonColored,
        SpawnType.Blossom => RuntimeTileType.Blossom,
        SpawnType.Chicks => RuntimeTileType.Chicks,
        SpawnType.IceCream => RuntimeTileType.IceCream,
        >= SpawnType.CandyYellow and <= SpawnType.CandyOrange => RuntimeTileType.Candy,
        _ => null,
    };

    static bool HasLayers(RuntimeTileType tile) =>
        tile is RuntimeTileType.Sunflower or RuntimeTileType.Blossom or RuntimeTileType.IceCream or RuntimeTileType.Candy;
}
