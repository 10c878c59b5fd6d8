using Wemble.Host;

namespace Wemble.Board;

/// <summary>
/// Puts specials on the board in place of ordinary items: those chosen before the level, those of a continue, those of a
/// streak of wins. What they cost is the caller's matter.
/// </summary>
public sealed class BoosterPlacement(Grid grid)
{
    const double SecondsBetween = .08;

    /// <summary>What the player chose before the level has its cells to itself: a streak's gifts don't take them.</summary>
    readonly HashSet<Cell> reserved = [];

    /// <param name="placed">Called for each special that found a place: only those leave the player's stock.</param>
    public Routine AddInitBooster(IReadOnlyList<ItemType> kinds, Action<ItemType> placed) => grid.Begin(PlaceChosen(kinds, placed));

    public Routine AddLoseBoosterItems(IReadOnlyList<ItemType> kinds, int count) =>
        grid.Begin(Place([.. kinds.SelectMany(kind => Enumerable.Repeat(kind, count))], _ => { }, isReserving: false));

    public Routine AddHotStreakBoosters(IReadOnlyList<ItemType> kinds) => grid.Begin(PlaceStreak(kinds));

    IEnumerator<Wait> PlaceChosen(IReadOnlyList<ItemType> kinds, Action<ItemType> placed)
    {
        yield return Wait.Until(() => !grid.LevelManager.LoadingState.Any);
        reserved.Clear();
        yield return Wait.For(Place(kinds, placed, isReserving: true));
    }

    IEnumerator<Wait> Place(IReadOnlyList<ItemType> kinds, Action<ItemType> placed, bool isReserving)
    {
        var candidates = new Queue<Cell>(FindCandidates());
        yield return Wait.Frame;
        foreach (var kind in kinds)
        {
            if (!TakeFree(candidates, out var cell)) break;
            if (isReserving) reserved.Add(cell);
            Put(kind, cell);
            placed(kind);
            yield return Wait.Seconds(SecondsBetween);
        }
        grid.ChainManager.IsRunning = true;
    }

    /// <summary>One that finds no place waits for the next move and tries again.</summary>
    IEnumerator<Wait> PlaceStreak(IReadOnlyList<ItemType> kinds)
    {
        yield return Wait.Until(() => !grid.LevelManager.LoadingState.Any);
        yield return Wait.Frame;
        foreach (var kind in kinds)
        {
            Cell[] free;
            while ((free = [.. FindCandidates().Where(cell => !reserved.Contains(cell))]).Length == 0)
            {
                int moves = grid.LevelManager.MoveCount;
                if (moves <= 0) yield break;
                yield return Wait.Until(() => grid.LevelManager.MoveCount != moves);
            }
            if (free[0].CurrentItem is SolidColor { HasCurrencyTag: true } tagged) tagged.SetHasCurrencyTag(false);
            Put(kind, free[0]);
            yield return Wait.Seconds(SecondsBetween);
        }
        grid.ChainManager.IsRunning = true;
    }

    /// <summary>Cells of ordinary items, in chance order; in a level with a lesson only of items that its design left to chance.</summary>
    internal Cell[] FindCandidates()
    {
        Cell[] cells = [.. grid.Cells.Where(cell => cell.HasContent && cell.CurrentItem!.CanReplacedByLevelBooster
            && !(grid.LevelManager.tutorialShownInLevel && cell.CurrentItem.IsDefinedInPreLevelDesign))];
        grid.Run.Rules.Shuffle(cells);
        return cells;
    }

    static bool TakeFree(Queue<Cell> candidates, out Cell cell)
    {
        while (candidates.TryDequeue(out cell!))
            if (cell.HasContent && cell.CurrentItem!.CanReplacedByLevelBooster) return true;
        return false;
    }

    void Put(ItemType kind, Cell cell)
    {
        cell.CurrentItem!.LeaveBoard();
        var made = grid.Specials.Create(kind, cell, hasEffect: false);
        grid.Looks.Throw("booster-placed", cell.Position);
        made.Content.Scale = new(1.5f, 1.5f, 1);
        made.Content.ScaleTo(1, .5);
    }
}
