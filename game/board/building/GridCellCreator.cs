using Wemble.Level;

namespace Wemble.Board;

/// <summary>Builds the board from a level's cells: cells first, then what lies in them, then how they are linked.</summary>
sealed class GridCellCreator(Grid grid)
{
    public void GenerateCells(LevelRuntimeModel model)
    {
        foreach (var cell in grid.Cells) cell.IsExist = cell.BaseInfo.IsCellExist;
        grid.TileFactory.Prepare(TileTypes(model));
        foreach (var cell in grid.Cells) Furnish(cell);
        foreach (var cell in grid.Cells) cell.FirstExistingBottomCell = FindFirstExistingBottomCell(cell);
        foreach (var cell in grid.Cells)
            if (cell.IsFloor) cell.FloorSpawnerCell = FindSpawnerForFloorCell(cell);
    }

    /// <summary>Every kind of item the level begins with, covers too.</summary>
    static HashSet<RuntimeTileType> TileTypes(LevelRuntimeModel model)
    {
        var types = model.CellDatas.Where(info => info.HasContent).Select(info => info.TileType).ToHashSet();
        if (model.CellDatas.Exists(info => info is { HasCover: true, CoverType: CoverType.Chain })) types.Add(RuntimeTileType.Chain);
        return types;
    }

    void Furnish(Cell cell)
    {
        var info = cell.BaseInfo;
        if (cell.IsExist && info.HasContent)
        {
            if (info.TileType != RuntimeTileType.Empty) PutItem(cell, info);
            SetFlags(cell, info);
        }
        if (info.CoverType == CoverType.Bubble) cell.AddBubble();
    }

    void PutItem(Cell cell, RuntimeCellInfo info)
    {
        if (info.CoverType == CoverType.Chain)
        {
            var cover = grid.LevelBuilder.CreateItemByType(RuntimeTileType.Chain);
            cover.SetCurrentCell(cell);
            var held = grid.LevelBuilder.CreateNewItemByRuntimeInfo(info, cell.X, cell.Y);
            held.Object.Position = cell.Position;
            ((ICover)cover).SetSubItem(held);
            return;
        }
        var item = info.HasGroup
            ? grid.LevelBuilder.CreateItemInGroup(info, cell.X, cell.Y)
            : grid.LevelBuilder.CreateNewItemByRuntimeInfo(info, cell.X, cell.Y);
        item.SetCurrentCell(cell);
    }

    void SetFlags(Cell cell, RuntimeCellInfo info)
    {
        cell.IsFloor = info.IsExitPoint;
        if (info.IsSpawnPoint)
        {
            cell.IsSpawnerCell = true;
            if (info.HasCustomSpawData) cell.CustomSpawns = info.SpawnData ?? [];
            if (info.HasSpawnHint) cell.SpawnHint = info.SpawnHintType;
        }
        if (info.IsPortalExitPoint && grid.GetCellAt(info.PortalEnterX, info.PortalEnterY) is { } entry)
            (cell.PortalEntry, entry.PortalExit) = (entry, cell);
    }

    /// <summary>Across holes, but never into a portal's entry from above.</summary>
    internal Cell? FindFirstExistingBottomCell(Cell cell)
    {
        if (cell.PortalEntry != null) return cell.PortalEntry;
        if (cell.IsFloor) return null;
        for (int y = cell.Y + 1; y < grid.RowCount; y++)
            if (grid.GetCellAt(cell.X, y) is { IsExist: true } below) return below.IsPortalEntry ? null : below;
        return null;
    }

    /// <summary>Up the column, and through portals against the stream.</summary>
    internal Cell? FindSpawnerForFloorCell(Cell floor)
    {
        var cell = grid.GetUpCell(floor);
        for (int steps = 0; cell != null && steps < grid.Cells.Count; steps++)
        {
            if (cell.IsSpawnerCell) return cell;
            cell = cell.PortalExit ?? grid.GetUpCell(cell);
        }
        return null;
    }
}
