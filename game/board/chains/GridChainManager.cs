using Wemble.Level;

namespace Wemble.Board;

/// <summary>Finds all groups of touching items that one tap clears: tiles of one colour, or specials of any kind.</summary>
public sealed class GridChainManager(Grid grid)
{
    const int NoKind = -1, FirstSpecialKind = 1000;

    readonly Dictionary<int, ChainInfo> chains = [];
    readonly Stack<Cell> cellsToVisit = new();

    /// <summary>What lay in each cell at the last update. See <see cref="KindOf"/>.</summary>
    int[] kinds = [];
    int lastKey, specialCount;

    /// <summary>Whether something has changed since the groups were found.</summary>
    bool isStale = true;

    public bool IsRunning { get; set; }

    /// <summary>Whether the groups match the board of this frame. They aren't updated during a shuffle or while falls are paused.</summary>
    public bool IsUpToDate { get; private set; }

    /// <summary>Raised in every frame in which the player has a move: a group or a special.</summary>
    public event Action ChainsFound = () => { };

    /// <summary>Raised in every frame in which the player has no move.</summary>
    public event Action ChainNotFound = () => { };

    public IReadOnlyCollection<ChainInfo> Chains => chains.Values;
    public ChainInfo? GetChain(int key) => chains.GetValueOrDefault(key);

    /// <summary>The group that the cell belongs to. Null if it is in none.</summary>
    public ChainInfo? ChainOf(Cell cell) => GetChain(cell.ChainKey);

    internal void Init()
    {
        kinds = new int[grid.Cells.Count];
        isStale = true;
    }

    internal void Frame()
    {
        IsUpToDate = IsRunning && !grid.FallManager.IsPaused && !grid.ShuffleManager.IsAnyItemShuffling;
        if (!IsUpToDate) return;
        UpdateChains();
        if (chains.Count > 0 || specialCount > 0) ChainsFound();
        else ChainNotFound();
    }

    /// <summary>Finds the groups again if the board has changed since the last update.</summary>
    internal void UpdateChains()
    {
        ReadKinds();
        if (isStale) FindChains();  // PERF: reading the kinds is fast, but the search for groups is slow
    }

    /// <summary>
    /// Marks the group as played, so that it can't be played again. The next update then finds the groups anew, even if the board looks the
    /// same.
    /// </summary>
    internal void MarkAsPlayed(ChainInfo chain)
    {
        chain.IsValid = false;
        isStale = true;
    }

    /// <summary>Reads what lies in each cell, and notes whether the groups or the marks on their tiles are out of date.</summary>
    void ReadKinds()
    {
        specialCount = 0;
        for (int i = 0; i < kinds.Length; i++)
        {
            var cell = grid.Cells[i];
            int kind = KindOf(cell);
            if (kind != kinds[i] || HasOutdatedMark(cell)) isStale = true;
            kinds[i] = kind;
            if (cell.HasContent && CoreTypeHelper.IsSpecialItem(cell.CurrentItem!.ItemType)) specialCount++;
        }
    }

    /// <summary>
    /// If a group makes a special, its tiles have a mark that shows which one. When a new tile replaces one of the same colour, the group
    /// stays the same, but the new tile has no mark yet.
    /// </summary>
    bool HasOutdatedMark(Cell cell)
    {
        if (cell.CurrentItem is not SolidColor { CanBeMatch: true } tile) return false;
        var specialOfGroup = ChainOf(cell)?.SpecialItemType ?? ItemType.None;
        return tile.GroupSpecial != specialOfGroup;
    }

    /// <summary>
    /// A number for what lies in the cell. Neighbours with the same number form a group. The numbers of specials differ by type and
    /// colour, so that a change is noticed, but all specials form groups with each other.
    /// </summary>
    static int KindOf(Cell cell)
    {
        var item = cell.CurrentItem;
        if (item is not { CanBeMatch: true }) return NoKind;
        if (!item.IsSpecialItem) return (int)item.MatchType;
        int colour = item.MatchType == MatchType.None ? 9 : (int)item.MatchType;  // a single digit, the last one of the result
        return FirstSpecialKind + (int)item.ItemType * 10 + colour;
    }

    static bool BelongTogether(int kind, int neighbourKind) =>
        kind == neighbourKind || (kind >= FirstSpecialKind && neighbourKind >= FirstSpecialKind);

    void FindChains()
    {
        isStale = false;
        chains.Clear();
        foreach (var cell in grid.Cells) cell.ChainKey = -1;
        for (int i = 0; i < kinds.Length; i++)
            if (kinds[i] != NoKind && grid.Cells[i].ChainKey < 0) FindChainFrom(grid.Cells[i]);
    }

    /// <summary>Finds all cells that belong to the group of this cell, and shows the group's special on its tiles.</summary>
    void FindChainFrom(Cell firstCell)
    {
        int key = ++lastKey;
        var cells = new List<Cell>();
        cellsToVisit.Push(firstCell);
        firstCell.ChainKey = key;
        while (cellsToVisit.TryPop(out var cell))
        {
            cells.Add(cell);
            foreach (var neighbour in cell.GetNeighbours())
            {
                if (neighbour.ChainKey >= 0) continue;  // it has been found already
                if (!BelongTogether(kinds[IndexOf(cell)], kinds[IndexOf(neighbour)])) continue;
                neighbour.ChainKey = key;
                cellsToVisit.Push(neighbour);
            }
        }

        var special = ItemType.None;
        if (cells.Count > 1)
        {
            bool areSpecials = cells[0].CurrentItem!.IsSpecialItem;
            int level = grid.LevelManager.CurrentLevelData.LevelNumber;  // in the first levels, groups leave fewer kinds of specials
            var chain = new ChainInfo(level, key, cells, canCreateCombo: areSpecials);
            chains[key] = chain;
            special = chain.SpecialItemType;
        }
        else firstCell.ChainKey = -1;  // a single item is no group

        foreach (var cell in cells)
            if (cell.CurrentItem is SolidColor tile) tile.ShowGroupSpecial(special);
    }

    int IndexOf(Cell cell) => cell.X * grid.RowCount + cell.Y;
}
