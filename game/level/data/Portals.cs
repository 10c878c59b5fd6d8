namespace Wemble.Level;

/// <summary>
/// Checks the portals of a level. An item that falls into a portal disappears there, and comes out in another cell, the portal's outlet.
/// All numbers of cells here are indexes in <see cref="LevelRuntimeModel.CellDatas"/>.
/// </summary>
static class Portals
{
    /// <exception cref="BrokenLevelException">A portal leads off the board, or items would fall in a circle forever.</exception>
    public static void Check(LevelRuntimeModel level)
    {
        int[] portals = [.. Enumerable.Range(0, level.CellDatas.Count).Where(index => IsPortal(level.CellDatas[index]))];
        var outlets = portals.Select(portal => OutletOf(level, portal)).ToHashSet();  // fails if a portal leads off the board
        foreach (int portal in portals)
        {
            // Follow an item that falls into this portal. If it takes more steps than there are cells, it falls in a circle.
            int steps = 0;
            for (int? cell = portal; cell != null; cell = NextCell(level, cell.Value, stopAbove: outlets))
            {
                steps++;
                if (steps > level.CellDatas.Count)
                    throw new BrokenLevelException($"The portal of {Describe(level, portal)} leads in a circle.");
            }
        }
    }

    static bool IsPortal(RuntimeCellInfo cell) => cell is { IsCellExist: true, IsPortalExitPoint: true };

    /// <summary>The cell where items come out that have fallen into the portal.</summary>
    static int OutletOf(LevelRuntimeModel level, int portal)
    {
        int x = level.CellDatas[portal].PortalEnterX;
        int y = level.CellDatas[portal].PortalEnterY;
        bool isOnBoard = level.CellAt(x, y) is { IsCellExist: true };
        if (!isOnBoard) throw new BrokenLevelException($"The portal of {Describe(level, portal)} leads off the board.");
        return x * level.Row + y;
    }

    /// <summary>The cell into which an item falls from this one.</summary>
    /// <param name="stopAbove">The outlets of all portals. Items from above don't fall into an outlet.</param>
    /// <returns>Null if the item falls no further.</returns>
    static int? NextCell(LevelRuntimeModel level, int cell, HashSet<int> stopAbove)
    {
        if (IsPortal(level.CellDatas[cell])) return OutletOf(level, cell);
        if (level.CellDatas[cell].IsExitPoint) return null;  // the item leaves the board here

        // Items fall across holes to the next cell below. The indexes count the cells column by column, each from top to bottom.
        int column = cell / level.Row;
        int topOfNextColumn = (column + 1) * level.Row;
        for (int below = cell + 1; below < topOfNextColumn; below++)
        {
            if (!level.CellDatas[below].IsCellExist) continue;
            return stopAbove.Contains(below) ? null : below;
        }
        return null;
    }

    static string Describe(LevelRuntimeModel level, int cell) => $"column {cell / level.Row}, row {cell % level.Row}";
}
