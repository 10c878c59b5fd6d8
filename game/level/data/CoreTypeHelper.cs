using Wemble.Board;

namespace Wemble.Level;

/// <summary>Converts between the types of level files, spawn lists, targets and the board.</summary>
public static class CoreTypeHelper
{
    /// <summary>Plain tiles, coloured balloons and candies have six spawn types each, in the order of <see cref="MatchType"/>.</summary>
    static MatchType ColourAt(int index) => (MatchType)index;

    static bool IsPlainTile(SpawnType type) => type is >= SpawnType.Yellow and <= SpawnType.Orange;

    public static ItemType CovertSpawnTypeToItemType(SpawnType type)
    {
        if (IsPlainTile(type)) return ItemType.SolidColorYellow + (int)type;
        return Pieces.ForSpawn(type)?.Item ?? ItemType.None;
    }

    /// <returns>None if items of this spawn type have no colour.</returns>
    public static MatchType ConvertToMatchColor(SpawnType type)
    {
        if (IsPlainTile(type)) return ColourAt((int)type);
        var piece = Pieces.ForSpawn(type);
        if (piece == null || !piece.HasColour) return MatchType.None;
        var typeOfFirstColour = piece.Falls!.Value;
        return ColourAt(type - typeOfFirstColour);
    }

    public static bool IsSpwnTypeSolidColor(SpawnItemModel entry) => IsPlainTile(entry.Type);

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

    /// <returns>Null if the board has no item for this content.</returns>
    public static RuntimeTileType? GetLevelTileType(ContentType content) => content switch
    {
        ContentType.Empty => RuntimeTileType.Empty,
        ContentType.ColorTile => RuntimeTileType.SolidColor,
        _ => Pieces.ForContent(content)?.Tile,
    };

    public static bool IsSolidColorType(ItemType type) => type is >= ItemType.SolidColorYellow and <= ItemType.SolidColorOrange;

    /// <summary>Plain tiles have an item type for each colour, also in the order of <see cref="MatchType"/>.</summary>
    public static MatchType ColourOfPlainTile(ItemType type) => ColourAt(type - ItemType.SolidColorYellow);

    public static bool IsSpecialItem(ItemType type) => type is ItemType.Bomb or ItemType.Rocket or ItemType.DiscoBall;

    /// <returns>
    /// The description of the item that this entry of a spawn list creates. A blue tile if there is no entry, or no such item.
    /// </returns>
    public static RuntimeCellInfo ConvertSpawnItemToCellInfo(SpawnItemModel? entry)
    {
        if (entry == null) return PlainTile(MatchType.Blue);
        if (IsPlainTile(entry.Type)) return PlainTile(ConvertToMatchColor(entry.Type));
        var piece = Pieces.ForSpawn(entry.Type);
        if (piece?.Tile == null) return PlainTile(MatchType.Blue);
        return new()
        {
            TileType = piece.Tile.Value,
            TileColor = ConvertToMatchColor(entry.Type),
            LayerCount = piece.Layers != null ? entry.layer : 0,
        };

        static RuntimeCellInfo PlainTile(MatchType colour) => new() { TileType = RuntimeTileType.SolidColor, TileColor = colour };
    }
}
