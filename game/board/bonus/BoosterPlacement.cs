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
        var level = grid.LevelManager;
        yield return Wait.Until(() => !level.LoadingState.Any);
        yield return Wait.Frame;
        foreach (var kind in kinds)
        {
            Cell? free;
            while ((free = FindCandidates().FirstOrDefault(cell => !reserved.Contains(cell))) == null)
            {
                int moves = level.MoveCount;
                yield return Wait.Until(() => level.MoveCount != moves);
                if (level.recentlyStateChanged) yield break;
            }
            Put(kind, free);
            yield return Wait.Seconds(SecondsBetween);
        }
        grid.ChainManager.IsRunning = true;
    }

    /// <summary>A lesson needs the tiles that its design laid out.</summary>
    IEnumerable<Cell> FindCandidates() =>
        FindReplaceable().Where(cell => !(grid.LevelManager.tutorialShownInLevel && cell.CurrentItem!.IsDefinedInPreLevelDesign));

    /// <summary>Cells of ordinary items, in chance order.</summary>
    internal Cell[] FindReplaceable()
    {
        Cell[] cells = [.. grid.Cells.Where(IsReplaceable)];
        grid.Run.GameRandom.Shuffle(cells);
        return cells;
    }

    /// <summary>A quick player may be gathering a group already: a booster among its cells would go with it.</summary>
    static bool IsReplaceable(Cell cell) => cell is { HasContent: true, IsReservedToChange: false, CurrentItem.CanReplacedByLevelBooster: true };

    static bool TakeFree(Queue<Cell> candidates, out Cell cell)
    {
        while (candidates.TryDequeue(out cell!))
            if (IsReplaceable(cell)) return true;
        return false;
    }

    void Put(ItemType kind, Cell cell)
    {
        cell.CurrentItem!.RemoveWithoutCounting();
        var made = grid.Specials.Create(kind, cell, hasEffect: false);
        grid.Visuals.PlayEffect("booster-placed", cell.Position);
        made.Content.Scale = new(1.5f, 1.5f, 1);
        made.Content.ScaleTo(1, .5);
    }
}
