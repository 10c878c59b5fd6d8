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
        foreach (int portal in portals) ThrowIfOffBoard(level, portal);
        foreach (int portal in portals) ThrowIfCircle(level, portal);
    }

    /// <exception cref="BrokenLevelException">The portal's outlet isn't a cell of the board.</exception>
    static void ThrowIfOffBoard(LevelRuntimeModel level, int portal)
    {
        var info = level.CellDatas[portal];
        bool isOnBoard = level.CellAt(info.PortalEnterX, info.PortalEnterY) is { IsCellExist: true };
        if (!isOnBoard) throw new BrokenLevelException($"The portal of {Describe(level, portal)} leads off the board.");
    }

    /// <exception cref="BrokenLevelException">An item that falls into the portal would fall in a circle forever.</exception>
    static void ThrowIfCircle(LevelRuntimeModel level, int portal)
    {
        // Follow an item that falls into the portal. If it takes more steps than there are cells, it falls in a circle.
        int steps = 0;
        for (int? cell = portal; cell != null; cell = NextCell(level, cell.Value))
        {
            steps++;
            if (steps > level.CellDatas.Count)
                throw new BrokenLevelException($"The portal of {Describe(level, portal)} leads in a circle.");
        }
    }

    static bool IsPortal(RuntimeCellInfo cell) => cell is { IsCellExist: true, IsPortalExitPoint: true };

    /// <summary>The cell where items come out that have fallen into the portal.</summary>
    static int OutletOf(LevelRuntimeModel level, RuntimeCellInfo portal) => portal.PortalEnterX * level.Row + portal.PortalEnterY;

    /// <summary>Whether items come out of a portal in this cell.</summary>
    static bool IsOutlet(LevelRuntimeModel level, int cell) =>
        level.CellDatas.Exists(other => IsPortal(other) && OutletOf(level, other) == cell);

    /// <summary>The cell into which an item falls from this one.</summary>
    /// <returns>Null if the item falls no further.</returns>
    static int? NextCell(LevelRuntimeModel level, int cell)
    {
        var info = level.CellDatas[cell];
        if (IsPortal(info)) return OutletOf(level, info);
        if (info.IsExitPoint) return null;  // the item leaves the board here

        // Items fall across holes to the next cell below. The indexes count the cells column by column, each from top to bottom.
        int column = cell / level.Row;
        int topOfNextColumn = (column + 1) * level.Row;
        for (int below = cell + 1; below < topOfNextColumn; below++)
        {
            if (!level.CellDatas[below].IsCellExist) continue;
            bool getsItemsOnlyFromPortal = IsOutlet(level, below);
            return getsItemsOnlyFromPortal ? null : below;
        }
        return null;
    }

    static string Describe(LevelRuntimeModel level, int cell) => $"column {cell / level.Row}, row {cell % level.Row}";
}
