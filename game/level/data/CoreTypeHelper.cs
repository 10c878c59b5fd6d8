using Wemble.Board;

namespace Wemble.Level;

/// <summary>How the words of level files, of the board and of targets translate into each other.</summary>
public static class CoreTypeHelper
{
    /// <summary>Tiles, coloured balloons and candies come in six spawn types each, all in this order.</summary>
    static MatchType ColourAt(int index) => (MatchType)index;

    static bool IsPlain(SpawnType type) => type is >= SpawnType.Yellow and <= SpawnType.Orange;

    public static ItemType CovertSpawnTypeToItemType(SpawnType type) =>
        IsPlain(type) ? ItemType.SolidColorYellow + (int)type : Pieces.ForSpawn(type)?.Item ?? ItemType.None;

    public static MatchType ConvertToMatchColor(SpawnType type) =>
        IsPlain(type) ? ColourAt((int)type) : Pieces.ForSpawn(type) is { HasColour: true } piece ? ColourAt(type - piece.Falls!.Value) : MatchType.None;

    public static bool IsSpwnTypeSolidColor(SpawnItemModel entry) => IsPlain(entry.Type);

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
        _ => Pieces.ForContent(content)?.Tile,
    };

    public static bool IsSolidColorType(ItemType type) => type is >= ItemType.SolidColorYellow and <= ItemType.SolidColorOrange;

    public static bool IsSpecialItem(ItemType type) => type is ItemType.Bomb or ItemType.Rocket or ItemType.DiscoBall;

    /// <summary>The description of what an entry spawns; without an entry, a blue tile.</summary>
    public static RuntimeCellInfo ConvertSpawnItemToCellInfo(SpawnItemModel? entry)
    {
        if (entry != null && IsPlain(entry.Type)) return new() { TileType = RuntimeTileType.SolidColor, TileColor = ConvertToMatchColor(entry.Type) };
        if (entry == null || Pieces.ForSpawn(entry.Type) is not { Tile: { } tile } piece) return new() { TileType = RuntimeTileType.SolidColor, TileColor = MatchType.Blue };
        return new() { TileType = tile, TileColor = ConvertToMatchColor(entry.Type), LayerCount = piece.Layers != null ? entry.layer : 0 };
    }
}
