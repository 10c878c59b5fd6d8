using Wemble.Board;

namespace Wemble.Level;

/// <summary>
/// Prepares the cells of items that are larger than one cell. Only one cell, the base cell, describes the item. The other cells are made
/// empty, even if the level file has something in them.
/// </summary>
static class LargeItems
{
    /// <exception cref="BrokenLevelException">Two large items cover the same cell.</exception>
    public static void MakeRoom(LevelRuntimeModel level)
    {
        EmptyMarkedCells(level);  // first, because a marked cell may itself describe a large item
        EmptyCoveredCells(level);
    }

    /// <summary>Empties the cells that the level file marks as covered by a large item.</summary>
    static void EmptyMarkedCells(LevelRuntimeModel level)
    {
        foreach (var cell in level.CellDatas.Where(cell => cell.HasBaseTile)) EmptyIfBaseIsLarge(level, cell);
    }

    /// <summary>Makes the cell empty if its base cell has a large item. If not, the cell is treated like any other cell.</summary>
    static void EmptyIfBaseIsLarge(LevelRuntimeModel level, RuntimeCellInfo cell)
    {
        var baseCell = level.CellAt(cell.BaseTileIndexX, cell.BaseTileIndexY);
        bool isBaseLarge = baseCell != null && baseCell != cell && TileFactory.IsLarge(baseCell.TileType);
        if (isBaseLarge) cell.TileType = RuntimeTileType.Empty;
        else cell.HasBaseTile = false;
    }

    /// <summary>Empties all cells that large items cover, whatever the level file puts there.</summary>
    static void EmptyCoveredCells(LevelRuntimeModel level)
    {
        // EmptyCellsCoveredFrom adds each covered cell here, and throws an exception if two large items cover the same cell.
        var coveredCells = new HashSet<RuntimeCellInfo>();

        // A square item covers the cells above it and to its right. The loop begins at the lower left, so a large item in a covered cell is
        // removed before the loop gets there.
        int lowestRow = level.Row - 1;
        for (int column = 0; column < level.Col; column++)
        {
            for (int row = lowestRow; row >= 0; row--) EmptyCellsCoveredFrom(column, row, level, coveredCells);
        }
    }

    /// <summary>If there is a large item in this column and row, empties the other cells that it covers.</summary>
    /// <param name="coveredCells">The cells that other large items cover. The method adds those of this item.</param>
    static void EmptyCellsCoveredFrom(int column, int row, LevelRuntimeModel level, HashSet<RuntimeCellInfo> coveredCells)
    {
        foreach (var (offsetX, offsetY) in BigItem.OtherCellsOf(level.CellAt(column, row)!))
        {
            var covered = level.CellAt(column + offsetX, row + offsetY);
            if (covered == null) continue;  // outside the board

            bool isCoveredTwice = !coveredCells.Add(covered);
            if (isCoveredTwice)
                throw new BrokenLevelException($"Two large items lie in column {column + offsetX}, row {row + offsetY}.");
            covered.TileType = RuntimeTileType.Empty;
        }
    }
}
