namespace Wemble.Level;

/// <summary>Makes sure that what falls into a portal comes out and lands.</summary>
static class Portals
{
    /// <exception cref="BrokenLevelException">A portal leads off the board, or back above itself.</exception>
    public static void Check(LevelRuntimeModel level)
    {
        for (int i = 0; i < level.CellDatas.Count; i++)
            if (level.CellDatas[i].IsPortalExitPoint) FollowUp(level, i);
    }

    /// <summary>Goes against the fall: up the column, and through each portal to its entry, until the top.</summary>
    static void FollowUp(LevelRuntimeModel level, int exit)
    {
        int steps = 0;
        for (int at = exit; ;)
        {
            var cell = level.CellDatas[at];
            if (cell.IsPortalExitPoint)
            {
                if (!IsOnBoard(level, cell.PortalEnterX, cell.PortalEnterY))
                    throw new BrokenLevelException($"The portal of column {exit / level.Row}, row {exit % level.Row} begins off the board.");
                at = cell.PortalEnterX * level.Row + cell.PortalEnterY;
            }
            else if (at % level.Row == 0) return;
            else at--;
            if (++steps > level.CellDatas.Count)
                throw new BrokenLevelException($"The portal of column {exit / level.Row}, row {exit % level.Row} leads in a circle.");
        }
    }

    static bool IsOnBoard(LevelRuntimeModel level, int x, int y) =>
        x >= 0 && x < level.Col && y >= 0 && y < level.Row && level.CellDatas[x * level.Row + y].IsCellExist;
}
