namespace Wemble.Level;

/// <summary>Makes sure that what falls into a portal comes out on the board and lands.</summary>
static class Portals
{
    /// <exception cref="BrokenLevelException">A portal leads off the board, or back above itself.</exception>
    public static void Check(LevelRuntimeModel level)
    {
        for (int i = 0; i < level.CellDatas.Count; i++)
            if (level.CellDatas[i] is { IsCellExist: true, IsPortalExitPoint: true }) Fall(level, i);
    }

    /// <summary>Follows an item from this cell down, and through every portal on the way.</summary>
    static void Fall(LevelRuntimeModel level, int start)
    {
        int passed = 0;
        for (int at = start; ;)
        {
            var cell = level.CellDatas[at];
            if (cell is { IsCellExist: true, IsPortalExitPoint: true })
            {
                if (!IsOnBoard(level, cell.PortalEnterX, cell.PortalEnterY))
                    throw new BrokenLevelException($"The portal of {Place(level, at)} leads off the board.");
                if (++passed > level.CellDatas.Count) throw new BrokenLevelException($"The portal of {Place(level, start)} leads in a circle.");
                at = cell.PortalEnterX * level.Row + cell.PortalEnterY;
            }
            else if (at % level.Row == level.Row - 1) return;
            else at++;
        }
    }

    static bool IsOnBoard(LevelRuntimeModel level, int x, int y) =>
        x >= 0 && x < level.Col && y >= 0 && y < level.Row && level.CellDatas[x * level.Row + y].IsCellExist;

    static string Place(LevelRuntimeModel level, int at) => $"column {at / level.Row}, row {at % level.Row}";
}
