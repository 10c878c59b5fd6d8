using Wemble.Level;

namespace Wemble.Board;

/// <summary>Knows all groups of touching items that one tap clears: tiles of one colour, or specials of any kind.</summary>
public sealed class GridChainManager(Grid grid)
{
    const int Nothing = -1, Special = 1000;
    readonly Dictionary<int, ChainInfo> chains = [];
    readonly Stack<Cell> open = new();
    int[] kinds = [], lastKinds = [];
    int lastKey, specials;
    bool isStale = true;

    public bool IsRunning { get; set; }

    /// <summary>The groups are those of this frame's board.</summary>
    public bool IsUpToDate { get; private set; }

    /// <summary>After each look at the board that found a move.</summary>
    public event Action ChainsFound = () => { };

    /// <summary>After each look at the board that found none.</summary>
    public event Action ChainNotFound = () => { };

    public IReadOnlyCollection<ChainInfo> Chains => chains.Values;
    public ChainInfo? GetChain(int key) => chains.GetValueOrDefault(key);
    public ChainInfo? ChainOf(Cell cell) => GetChain(cell.ChainKey);

    internal void Init() => (kinds, lastKinds, isStale) = (new int[grid.Cells.Count], new int[grid.Cells.Count], true);

    internal void Frame()
    {
        IsUpToDate = IsRunning && !grid.FallManager.IsPaused && !grid.ShuffleManager.IsAnyItemShuffling;
        if (!IsUpToDate) return;
        Look();
        if (chains.Count > 0 || specials > 0) ChainsFound();
        else ChainNotFound();
    }

    internal void Look()
    {
        if (ReadKinds() || isStale) FindChains();
    }

    /// <summary>A played group is looked for anew, even where the board came out the same.</summary>
    internal void Play(ChainInfo chain)
    {
        chain.IsValid = false;
        isStale = true;
    }

    /// <summary>PERF: groups are only looked for when this finds something new; most frames end here.</summary>
    bool ReadKinds()
    {
        (kinds, lastKinds) = (lastKinds, kinds);
        specials = 0;
        for (int i = 0; i < kinds.Length; i++)
        {
            var cell = grid.Cells[i];
            kinds[i] = KindOf(cell);
            // A tile may come in its predecessor's colour: the groups stay, and it has no mark yet.
            if (cell.CurrentItem is SolidColor { CanBeMatch: true } tile && tile.Mark != (ChainOf(cell)?.SpecialItemType ?? ItemType.None)) isStale = true;
            if (cell.HasContent && CoreTypeHelper.IsSpecialItem(cell.CurrentItem!.ItemType)) specials++;
        }
        return !kinds.AsSpan().SequenceEqual(lastKinds);
    }

    /// <summary>What lies in two cells with the same joining kind makes a group.</summary>
    static int KindOf(Cell cell) =>
        cell.CurrentItem is not { CanBeMatch: true } item ? Nothing
        : item.IsSpecialItem ? Special + (int)item.ItemType * 10 + (item.MatchType == MatchType.None ? 9 : (int)item.MatchType)
        : (int)item.MatchType;

    static bool Join(int a, int b) => a == b || (a >= Special && b >= Special);

    void FindChains()
    {
        isStale = false;
        chains.Clear();
        foreach (var cell in grid.Cells) cell.ChainKey = -1;
        for (int i = 0; i < kinds.Length; i++)
            if (kinds[i] != Nothing && grid.Cells[i].ChainKey < 0) AddChain(grid.Cells[i]);
    }

    void AddChain(Cell first)
    {
        int key = ++lastKey;
        var cells = new List<Cell>();
        open.Push(first);
        first.ChainKey = key;
        while (open.TryPop(out var cell))
        {
            cells.Add(cell);
            foreach (var next in cell.GetNeighbours())
                if (next.ChainKey < 0 && Join(kinds[IndexOf(cell)], kinds[IndexOf(next)]))
                {
                    next.ChainKey = key;
                    open.Push(next);
                }
        }
        var special = cells.Count > 1 ? AddChain(key, cells).SpecialItemType : ItemType.None;
        if (cells.Count == 1) first.ChainKey = -1;
        foreach (var cell in cells)
            if (cell.CurrentItem is SolidColor tile) tile.ShowMark(special);
    }

    ChainInfo AddChain(int key, List<Cell> cells) =>
        chains[key] = new(grid.LevelManager.CurrentLevelData.LevelNumber, key, cells, canCreateCombo: cells[0].CurrentItem!.IsSpecialItem);

    int IndexOf(Cell cell) => cell.X * grid.RowCount + cell.Y;
}
