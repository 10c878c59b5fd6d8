namespace Wemble.Board;

/// <summary>Deals the shuffleable items anew when no move is left on the board.</summary>
public sealed class GridShuffleManager(Grid grid)
{
    const int MostInVain = 3;
    readonly Busy locker = new("shuffle");
    int inVain;
    bool hasNoMove;

    public bool IsAnyItemShuffling => locker.Any;

    /// <summary>The last look found no move: the tiles are dealt as soon as nothing else can bring one.</summary>
    public bool IsDue => hasNoMove && !grid.LevelManager.recentlyStateChanged && grid.Cells.Any(CanDeal);

    /// <summary>The player is told once a shuffle.</summary>
    public event Action ShuffleStarted = () => { };

    internal void OnChainsFound() => (inVain, hasNoMove) = (0, false);

    /// <summary>A look at the board found no move. It may still come: by what falls, flies, explodes or is refilled.</summary>
    internal void OnChainNotFound()
    {
        hasNoMove = true;
        var level = grid.LevelManager;
        if (grid.TouchLocker.Any || grid.FallManager.IsAnyItemFalling || grid.FallManager.IsRefillDue || level.ItemsMovingToTarget.Any || level.WinLocker.Any || !IsDue) return;
        if (inVain >= MostInVain && !CanEverPair()) GiveRocket();
        else Shuffle();
    }

    /// <summary>These tiles never make a pair, wherever they lie.</summary>
    void GiveRocket()
    {
        var tiles = grid.Cells.Where(CanDeal).ToList();
        inVain = 0;
        var cell = tiles[grid.Run.GameRandom.Next(tiles.Count)];
        cell.CurrentItem!.RemoveWithoutCounting();
        grid.Specials.Create(ItemType.Rocket, cell);
    }

    /// <summary>Somewhere two neighbours could hold tiles of one colour.</summary>
    bool CanEverPair()
    {
        var cells = grid.Cells.Where(CanDeal).ToHashSet();
        var colours = cells.Select(cell => ColourOf(cell.CurrentItem!)).OfType<MatchType>().ToList();
        bool hasTwins = colours.Distinct().Count() < colours.Count;
        return cells.SelectMany(cell => cell.GetNeighbours()).Any(beside =>
            cells.Contains(beside) ? hasTwins : beside is { HasContent: true } && ColourOf(beside.CurrentItem!) is { } colour && colours.Contains(colour));
    }

    /// <summary>Null: it never makes a pair with a tile.</summary>
    static MatchType? ColourOf(CellContent item) => item is { CanBeMatch: true, IsSpecialItem: false } ? item.MatchType : null;

    static bool CanDeal(Cell cell) => cell is { HasContent: true, CurrentItem.CanShuffle: true };

    public void Shuffle()
    {
        if (IsAnyItemShuffling || grid.LevelManager.recentlyStateChanged) return;
        grid.Begin(DealAnew());
    }

    IEnumerator<Wait> DealAnew()
    {
        using (locker.Hold(grid))
        {
            inVain++;
            ShuffleStarted();
            grid.PlaySound("whirl");
            Deal();
            yield return Wait.Seconds(.9);
        }
        grid.SetCurrentState(GridState.Idle);
    }

    void Deal()
    {
        // Nobody likes to watch many: after so many in vain the next one brings a pair.
        bool needsPair = inVain > MostInVain && CanEverPair();
        var cells = grid.Cells.Where(CanDeal).ToList();
        var items = cells.ConvertAll(cell => cell.CurrentItem!);
        foreach (var item in items)
        {
            item.SetCurrentCell(null);
            (item as SolidColor)?.ShowMark(ItemType.None);
        }
        var dealt = Draw(items, cells);
        while (needsPair && !HasPair(dealt)) dealt = Draw(items, cells);
        foreach (var (cell, item) in dealt) Send(item, cell);
    }

    Dictionary<Cell, CellContent> Draw(List<CellContent> items, List<Cell> cells)
    {
        var (left, dealt) = (cells.ToList(), new Dictionary<Cell, CellContent>());
        foreach (var item in items)
        {
            int drawn = grid.Run.GameRandom.Next(left.Count);
            dealt[left[drawn]] = item;
            left.RemoveAt(drawn);
        }
        return dealt;
    }

    static bool HasPair(Dictionary<Cell, CellContent> dealt) => dealt.Any(one => ColourOf(one.Value) is { } colour
        && one.Key.GetNeighbours().Any(beside => (dealt.GetValueOrDefault(beside) ?? beside.CurrentItem) is { } other && ColourOf(other) == colour));

    static void Send(CellContent item, Cell cell)
    {
        item.SetCurrentCell(cell, resetPosition: false, updateSorting: false);
        item.ResetContentPose();
        item.Content.Sequence()
            .At(0, item.Content.ScaleTo(.74f, .3).With(Ease.InBack))
            .At(.3, item.Content.TurnTo((cell.X + cell.Y) % 2 == 0 ? 360 : -360, .6).With(Ease.InOutCubic))
            .At(.8, item.Content.ScaleTo(1, .25).With(Ease.OutBack))
            .OnEnd(item.ResetContentPose);
        item.Object.Sequence()
            .At(.3, item.Object.MoveTo(cell.Position, .6).With(Ease.InOutBack))
            .At(.4, item.UpdateSortingLayer);
    }
}
