using Wemble.Level;

namespace Wemble.Board;

/// <summary>
/// Builds the board from a level's cells. First it fills the cells with items, then it links the cells along which items fall.
/// </summary>
sealed class GridCellCreator(Grid grid)
{
    public void FillAndLinkCells(LevelRuntimeModel model)
    {
        foreach (var cell in grid.Cells) cell.IsExist = cell.BaseInfo.IsCellExist;
        grid.TileFactory.FillPools(TileTypesIn(model));
        foreach (var cell in grid.Cells) SetUpCell(cell);

        // All cells must be set up before this, because a portal can lead to any of them.
        foreach (var cell in grid.Cells) cell.FirstExistingBottomCell = FindFirstExistingBottomCell(cell);

        // Watermelons leave the board through floor cells. The next watermelon then comes from the spawner above the floor cell.
        foreach (var cell in grid.Cells)
            if (cell.IsFloor) cell.FloorSpawnerCell = FindSpawnerForFloorCell(cell);
    }

    /// <summary>All types of items and covers that the level starts with.</summary>
    static HashSet<RuntimeTileType> TileTypesIn(LevelRuntimeModel model)
    {
        var types = model.CellDatas.Where(info => info.HasContent).Select(info => info.TileType).ToHashSet();
        if (model.CellDatas.Exists(info => info is { HasCover: true, CoverType: CoverType.Chain })) types.Add(RuntimeTileType.Chain);
        return types;
    }

    /// <summary>Puts the level's items into the cell, and makes it an exit, a spawner or a portal.</summary>
    void SetUpCell(Cell cell)
    {
        var info = cell.BaseInfo;
        if (cell.IsExist && info.HasContent)
        {
            if (info.TileType != RuntimeTileType.Empty) PutItem(cell, info);
            SetFlags(cell, info);
        }
        if (info.CoverType == CoverType.Bubble) cell.AddBubble();  // it covers the cell, not the item, so the cell may be empty
    }

    void PutItem(Cell cell, RuntimeCellInfo info)
    {
        var builder = grid.LevelBuilder;
        if (info.CoverType == CoverType.Chain)
        {
            // The chain is the cell's item. The item below belongs to the chain until the chain breaks.
            var chain = builder.CreateItemByType(RuntimeTileType.Chain);
            chain.SetCurrentCell(cell);
            var itemBelow = builder.CreateNewItemByRuntimeInfo(info, cell.X, cell.Y);
            itemBelow.Object.Position = cell.Position;
            ((ICover)chain).SetSubItem(itemBelow);
            return;
        }
        var item = info.HasGroup
            ? builder.CreateItemInGroup(info, cell.X, cell.Y)
            : builder.CreateNewItemByRuntimeInfo(info, cell.X, cell.Y);
        item.SetCurrentCell(cell);
    }

    /// <summary>Marks exits, spawners and portals.</summary>
    void SetFlags(Cell cell, RuntimeCellInfo info)
    {
        cell.IsFloor = info.IsExitPoint;  // IsFloor means that watermelons leave the board here
        if (info.IsSpawnPoint)
        {
            cell.IsSpawnerCell = true;
            if (info.HasCustomSpawData) cell.CustomSpawns = info.SpawnData ?? [];
            if (info.HasSpawnHint) cell.SpawnHint = info.SpawnHintType;
        }
        if (info.IsPortalExitPoint) LinkPortal(cell, info);
    }

    /// <summary>Items exit the board through the portal in this cell, and enter it again in another cell.</summary>
    void LinkPortal(Cell cell, RuntimeCellInfo info)
    {
        var cellAfterPortal = grid.GetCellAt(info.PortalEnterX, info.PortalEnterY);
        if (cellAfterPortal == null) return;
        cell.CellAfterPortal = cellAfterPortal;
        cellAfterPortal.CellBeforePortal = cell;
    }

    /// <summary>
    /// Finds the cell that items fall into from here: the one after a portal, or the next one below, across holes. Null if items can't fall
    /// on from here.
    /// </summary>
    internal Cell? FindFirstExistingBottomCell(Cell cell)
    {
        if (cell.CellAfterPortal != null) return cell.CellAfterPortal;
        if (cell.IsFloor) return null;  // items leave the board here
        for (int y = cell.Y + 1; y < grid.RowCount; y++)
        {
            var below = grid.GetCellAt(cell.X, y)!;
            if (!below.IsExist) continue;
            bool getsItemsOnlyFromPortal = below.CellBeforePortal != null;
            return getsItemsOnlyFromPortal ? null : below;
        }
        return null;
    }

    /// <summary>
    /// Finds the spawner whose items fall to an exit cell. Starts in the cell above the exit, and follows the way of the items back up,
    /// also through portals.
    /// </summary>
    internal Cell? FindSpawnerForFloorCell(Cell exit)
    {
        // The number of steps is limited, because the portals of a level may lead in a circle.
        var cell = grid.GetUpCell(exit);
        for (int steps = 0; cell != null && steps < grid.Cells.Count; steps++)
        {
            if (cell.IsSpawnerCell) return cell;
            cell = cell.CellBeforePortal ?? grid.GetUpCell(cell);
        }
        return null;
    }
}
