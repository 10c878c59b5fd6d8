using Wemble.Level;

namespace Wemble.Board;

/// <summary>
/// Replaces ordinary items on the board with specials that the player gets for boosters, for a continue after a loss, or for a streak of
/// wins. The callers take the price from the player.
/// </summary>
public sealed class BoosterPlacement(Grid grid)
{
    const double SecondsBetween = .08;

    /// <summary>The cells of the boosters that the player chose before the level. The hot streak's boosters don't replace them.</summary>
    readonly HashSet<Cell> reservedCells = [];

    /// <summary>Places the boosters that the player chose before the level.</summary>
    /// <param name="onPlaced">Called for each special that has found a cell. Only these are taken from the player's stock.</param>
    public Routine AddInitBooster(IReadOnlyList<ItemType> kinds, Action<ItemType> onPlaced) => grid.Begin(PlaceChosen(kinds, onPlaced));

    /// <summary>Places the specials that come with a continue.</summary>
    /// <param name="count">How many of each kind.</param>
    public Routine AddLoseBoosterItems(IReadOnlyList<ItemType> kinds, int count)
    {
        ItemType[] specials = [.. kinds.SelectMany(kind => Enumerable.Repeat(kind, count))];
        return grid.Begin(Place(specials, onPlaced: _ => { }, reservesCells: false));
    }

    /// <summary>Places the free boosters that the player gets for a streak of wins.</summary>
    public Routine AddHotStreakBoosters(IReadOnlyList<ItemType> kinds) => grid.Begin(PlaceStreakBoosters(kinds));

    IEnumerator<Wait> PlaceChosen(IReadOnlyList<ItemType> kinds, Action<ItemType> onPlaced)
    {
        yield return Wait.Until(() => !grid.LevelManager.LoadingState.Any);
        reservedCells.Clear();
        yield return Wait.For(Place(kinds, onPlaced, reservesCells: true));
    }

    /// <summary>Replaces random ordinary items by specials, one of each listed kind.</summary>
    /// <param name="reservesCells">Whether to keep the hot streak's boosters out of the cells that get a special here.</param>
    IEnumerator<Wait> Place(IReadOnlyList<ItemType> kinds, Action<ItemType> onPlaced, bool reservesCells)
    {
        var candidates = new Queue<Cell>(ShuffledCandidates());

        // The specials appear one after another, beginning with the next frame.
        yield return Wait.Frame;
        foreach (var kind in kinds)
        {
            if (grid.LevelManager.Outcome == LevelOutcome.Left) break;  // the player can't use it any more, so it stays in the stock
            var cell = TakeReplaceable(candidates);
            if (cell == null) break;
            if (reservesCells) reservedCells.Add(cell);
            ReplaceItem(cell, kind);
            onPlaced(kind);
            yield return Wait.Seconds(SecondsBetween);
        }
    }

    IEnumerator<Wait> PlaceStreakBoosters(IReadOnlyList<ItemType> kinds)
    {
        var level = grid.LevelManager;
        yield return Wait.Until(() => !level.LoadingState.Any);
        yield return Wait.Frame;  // the boosters that the player has chosen come first
        foreach (var kind in kinds)
        {
            var cell = FindCellForStreakBooster();
            while (cell == null)
            {
                // No cell is free. Try again after the player's next move.
                int movesBefore = level.MoveCount;
                yield return Wait.Until(() => level.MoveCount != movesBefore);
                if (level.Outcome != LevelOutcome.Playing) yield break;
                cell = FindCellForStreakBooster();
            }
            ReplaceItem(cell, kind);
            yield return Wait.Seconds(SecondsBetween);
        }
    }

    Cell? FindCellForStreakBooster() => ShuffledCandidates().FirstOrDefault(cell => !reservedCells.Contains(cell));

    /// <summary>The cells for boosters, in random order. In a lesson, the tiles of its design must stay.</summary>
    IEnumerable<Cell> ShuffledCandidates() =>
        ShuffledReplaceableCells().Where(cell => !(grid.LevelManager.tutorialShownInLevel && cell.CurrentItem!.IsDefinedInPreLevelDesign));

    /// <returns>All cells with ordinary items, in random order.</returns>
    internal Cell[] ShuffledReplaceableCells()
    {
        Cell[] cells = [.. grid.Cells.Where(IsReplaceable)];
        grid.Run.GameRandom.Shuffle(cells);
        return cells;
    }

    /// <summary>Cells of a group that is being gathered are left out, because the new special would be cleared with the group.</summary>
    static bool IsReplaceable(Cell cell) =>
        cell is { HasContent: true, IsReservedToChange: false, CurrentItem.CanReplacedByLevelBooster: true };

    /// <summary>Takes the next candidate that is still replaceable. The board may have changed since the candidates were found.</summary>
    static Cell? TakeReplaceable(Queue<Cell> candidates)
    {
        while (candidates.TryDequeue(out var cell))
            if (IsReplaceable(cell)) return cell;
        return null;
    }

    void ReplaceItem(Cell cell, ItemType special)
    {
        cell.CurrentItem!.RemoveFromBoard();
        var made = grid.Specials.Create(special, cell, hasEffect: false);
        grid.Visuals.PlayEffect("booster-placed", cell.Position);
        made.Content.Scale = new(1.5f, 1.5f, 1);
        made.Content.ScaleTo(1, .5);
    }
}
