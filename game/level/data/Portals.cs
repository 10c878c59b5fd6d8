namespace Wemble.Level;

/// <summary>Makes sure that what falls into a portal comes out on the board and lands.</summary>
static class Portals
{
    /// <exception cref="BrokenLevelException">A portal leads off the board, or back above itself.</exception>
    public static void Check(LevelRuntimeModel level)
    {
        int[] portals = [.. Enumerable.Range(0, level.CellDatas.Count).Where(at => IsPortal(level.CellDatas[at]))];
        var entries = portals.Select(at => EntryOf(level, at)).ToHashSet();
        foreach (int start in portals)
        {
            int passed = 0;
            for (int? at = start; at != null; at = Below(level, at.Value, entries))
                if (++passed > level.CellDatas.Count) throw new BrokenLevelException($"The portal of {Place(level, start)} leads in a circle.");
        }
    }

    static bool IsPortal(RuntimeCellInfo cell) => cell is { IsCellExist: true, IsPortalExitPoint: true };

    static int EntryOf(LevelRuntimeModel level, int portal)
    {
        var (x, y) = (level.CellDatas[portal].PortalEnterX, level.CellDatas[portal].PortalEnterY);
        if (level.CellAt(x, y) is not { IsCellExist: true }) throw new BrokenLevelException($"The portal of {Place(level, portal)} leads off the board.");
        return x * level.Row + y;
    }

    /// <summary>Where an item falls next; null where it stays: on an exit, on the ground, above the entry of a portal.</summary>
    static int? Below(LevelRuntimeModel level, int at, HashSet<int> entries)
    {
        if (IsPortal(level.CellDatas[at])) return EntryOf(level, at);
        if (level.CellDatas[at].IsExitPoint) return null;
        for (int below = at + 1; below % level.Row != 0; below++)
            if (level.CellDatas[below].IsCellExist) return entries.Contains(below) ? null : below;
        return null;
    }

    static string Place(LevelRuntimeModel level, int at) => $"column {at / level.Row}, row {at % level.Row}";
}
