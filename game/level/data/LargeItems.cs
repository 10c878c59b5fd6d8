using Wemble.Board;

namespace Wemble.Level;

/// <summary>Makes room for the items of several cells: only the base makes the item, whatever an editor wrote into the others.</summary>
static class LargeItems
{
    /// <exception cref="BrokenLevelException">Two of them want the same cell.</exception>
    public static void MakeRoom(LevelRuntimeModel level)
    {
        foreach (var cell in level.CellDatas.Where(cell => cell.HasBaseTile)) LeaveToBase(level, cell);
        var taken = new HashSet<RuntimeCellInfo>();
        for (int x = 0; x < level.Col; x++)
            for (int y = level.Row - 1; y >= 0; y--)
                foreach (var (right, down) in BigItem.OtherCellsOf(level.CellAt(x, y)!))
                {
                    if (level.CellAt(x + right, y + down) is not { } covered) continue;
                    if (!taken.Add(covered)) throw new BrokenLevelException($"Two large items lie in column {x + right}, row {y + down}.");
                    covered.TileType = RuntimeTileType.Empty;
                }
    }

    static void LeaveToBase(LevelRuntimeModel level, RuntimeCellInfo cell)
    {
        if (level.CellAt(cell.BaseTileIndexX, cell.BaseTileIndexY) is { } item && item != cell && TileFactory.IsLarge(item.TileType)) cell.TileType = RuntimeTileType.Empty;
        else cell.HasBaseTile = false;
    }
}
