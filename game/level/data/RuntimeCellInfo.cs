using Wemble.Board;

namespace Wemble.Level;

/// <summary>
/// Describes a cell of the board at the start of the level, or an item that is created later. <see cref="GridCellModel"/> explains the
/// members that come from the level file.
/// </summary>
public sealed class RuntimeCellInfo
{
    public RuntimeCellInfo() { }

    public RuntimeCellInfo(RuntimeTileType tileType, MatchType tileColor)
    {
        HasContent = true;
        TileType = tileType;
        TileColor = tileColor;
    }

    public bool IsCellExist { get; set; }
    public bool IsSpawnPoint { get; set; }
    public bool HasCustomSpawData { get; set; }
    public List<SpawnItemModel>? SpawnData { get; set; }
    public SpawnType SpawnHintType { get; set; }
    public bool HasSpawnHint { get; set; }
    public bool IsExitPoint { get; set; }
    public bool HasContent { get; set; }
    public RuntimeTileType TileType { get; set; }
    public MatchType TileColor { get; set; }
    public bool IsContentRandomColor { get; set; }

    /// <summary>Whether the level left the colour open, so that it is random. Boosters may replace such tiles even in a lesson.</summary>
    public bool GotRandomColour { get; set; }
    public bool IsBaseTile { get; set; }
    public bool HasBaseTile { get; set; }
    public int BaseTileIndexX { get; set; }
    public int BaseTileIndexY { get; set; }

    /// <summary>
    /// How many layers the item has. Some items use it for their stage or group, and for rockets 0 means horizontal and 1 vertical.
    /// </summary>
    public int LayerCount { get; set; }
    public List<MatchType> ContentColors { get; } = [];
    public bool HasCover { get; set; }
    public CoverType CoverType { get; set; }
    public bool IsTwoTileBase { get; set; }
    public SoftDrinkDirection DrinkDirection { get; set; }
    public ItemType DrinkItemType { get; set; }
    public int DrinkTotalItemCollect { get; set; }
    public int DrinkOrder { get; set; }
    public bool HasGroup { get; set; }
    public int GroupId { get; set; }

    /// <summary>Whether this cell has a portal. Items that fall into it come back in the cell at the two coordinates below.</summary>
    public bool IsPortalExitPoint { get; set; }
    public int PortalEnterX { get; set; }
    public int PortalEnterY { get; set; }
}
