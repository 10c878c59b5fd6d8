using Wemble.Level;

namespace Wemble.Board;

/// <summary>Shuffles the tiles when the player has no move left on the board.</summary>
public sealed class GridShuffleManager(Grid grid)
{
    const int MaxFailedShuffles = 3;

    readonly Busy shuffleLock = new("shuffle");

    /// <summary>How many shuffles have begun since the player last had a move.</summary>
    int shufflesInARow;
    bool hasNoMove;

    public bool IsAnyItemShuffling => shuffleLock.Any;

    /// <summary>Whether the player has no move, the level isn't over, and there are tiles to shuffle.</summary>
    public bool IsShuffleDue => hasNoMove && grid.LevelManager.Outcome == LevelOutcome.Playing && grid.Cells.Any(CanShuffle);

    /// <summary>Raised when a shuffle begins, to tell the player.</summary>
    public event Action ShuffleStarted = () => { };

    internal void OnChainsFound()
    {
        shufflesInARow = 0;
        hasNoMove = false;
    }

    /// <summary>Called in every frame in which the player has no move. Shuffles as soon as nothing else can bring one.</summary>
    internal void OnChainNotFound()
    {
        hasNoMove = true;

        // Items that still fall, fly, explode or come from a spawner may bring a move.
        var level = grid.LevelManager;
        if (grid.TouchLocker.Any || grid.FallManager.IsAnyItemFalling || grid.FallManager.IsRefillDue) return;
        if (level.ItemsMovingToTarget.Any || level.WinLocker.Any) return;
        if (!IsShuffleDue) return;

        if (shufflesInARow >= MaxFailedShuffles && !IsPairPossible()) ReplaceTileWithRocket();
        else Shuffle();
    }

    /// <summary>Gives the player a move on a board where no shuffle can bring one.</summary>
    void ReplaceTileWithRocket()
    {
        shufflesInARow = 0;
        var cells = grid.Cells.Where(CanShuffle).ToList();
        var cell = cells[grid.Run.GameRandom.Next(cells.Count)];
        cell.CurrentItem!.RemoveFromBoard();
        grid.Specials.Create(ItemType.Rocket, cell);
    }

    public void Shuffle()
    {
        if (IsAnyItemShuffling) return;
        if (grid.LevelManager.Outcome != LevelOutcome.Playing) return;
        grid.Begin(ShuffleAnimated());
    }

    IEnumerator<Wait> ShuffleAnimated()
    {
        using (shuffleLock.Hold(grid))
        {
            shufflesInARow++;
            ShuffleStarted();
            grid.PlaySound("whirl");
            ShuffleItems();
            yield return Wait.Seconds(.9);  // until the items have arrived in their new cells
        }
        grid.SetCurrentState(GridState.Idle);
    }

    void ShuffleItems()
    {
        // If several shuffles in a row have brought no group that the player can tap, this one must bring a pair.
        bool needsPair = shufflesInARow > MaxFailedShuffles && IsPairPossible();
        var cells = grid.Cells.Where(CanShuffle).ToList();
        var items = cells.ConvertAll(cell => cell.CurrentItem!);
        foreach (var item in items)
        {
            item.SetCurrentCell(null);
            (item as SolidColor)?.ShowGroupSpecial(ItemType.None);  // the tile leaves its group
        }
        var itemByCell = AssignRandomCells(items, cells);
        while (needsPair && !HasPair(itemByCell)) itemByCell = AssignRandomCells(items, cells);
        foreach (var (cell, item) in itemByCell) MoveToCell(item, cell);
    }

    /// <returns>Which item each cell gets, drawn at random.</returns>
    Dictionary<Cell, CellContent> AssignRandomCells(List<CellContent> items, List<Cell> cells)
    {
        var freeCells = cells.ToList();
        var itemByCell = new Dictionary<Cell, CellContent>();
        foreach (var item in items)
        {
            int drawn = grid.Run.GameRandom.Next(freeCells.Count);
            itemByCell[freeCells[drawn]] = item;
            freeCells.RemoveAt(drawn);
        }
        return itemByCell;
    }

    /// <summary>Links the item to its new cell at once, and lets it turn while it flies there.</summary>
    static void MoveToCell(CellContent item, Cell cell)
    {
        item.SetCurrentCell(cell, resetPosition: false, updateSorting: false);
        item.ResetContentPose();
        float wholeTurn = (cell.X + cell.Y) % 2 == 0 ? 360 : -360;  // neighbours turn in opposite directions
        item.Content.Sequence()
            .At(0, item.Content.ScaleTo(.74f, .3).With(Ease.InBack))
            .At(.3, item.Content.TurnTo(wholeTurn, .6).With(Ease.InOutCubic))
            .At(.8, item.Content.ScaleTo(1, .25).With(Ease.OutBack))
            .OnEnd(item.ResetContentPose);
        item.Object.Sequence()
            .At(.3, item.Object.MoveTo(cell.Position, .6).With(Ease.InOutBack))
            .At(.4, item.UpdateSortingLayer);
    }

    /// <summary>Whether a shuffle could put two tiles of one colour beside each other.</summary>
    bool IsPairPossible()
    {
        var cells = grid.Cells.Where(CanShuffle).ToHashSet();
        var colours = cells.Select(cell => ColourOf(cell.CurrentItem!)).OfType<MatchType>().ToList();
        bool hasTwoOfOneColour = colours.Distinct().Count() < colours.Count;
        foreach (var neighbour in cells.SelectMany(cell => cell.GetNeighbours()))
        {
            if (cells.Contains(neighbour))
            {
                // Both cells are shuffled, so they could get two tiles of the same colour.
                if (hasTwoOfOneColour) return true;
                continue;
            }

            // The neighbour isn't shuffled, but a shuffled tile of its colour could come to lie beside it.
            if (!neighbour.HasContent) continue;
            var colour = ColourOf(neighbour.CurrentItem!);
            if (colour != null && colours.Contains(colour.Value)) return true;
        }
        return false;
    }

    /// <summary>Whether any shuffled tile has a neighbour of its colour, shuffled or not.</summary>
    static bool HasPair(Dictionary<Cell, CellContent> itemByCell)
    {
        foreach (var (cell, item) in itemByCell)
        {
            var colour = ColourOf(item);
            if (colour == null) continue;
            foreach (var neighbour in cell.GetNeighbours())
            {
                var other = itemByCell.GetValueOrDefault(neighbour) ?? neighbour.CurrentItem;
                if (other != null && ColourOf(other) == colour) return true;
            }
        }
        return false;
    }

    /// <returns>Null if the item never forms a group with tiles.</returns>
    static MatchType? ColourOf(CellContent item) => item is { CanBeMatch: true, IsSpecialItem: false } ? item.MatchType : null;

    static bool CanShuffle(Cell cell) => cell is { HasContent: true, CurrentItem.CanShuffle: true };
}
