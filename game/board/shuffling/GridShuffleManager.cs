using Wemble.Host;

namespace Wemble.Board;

/// <summary>Deals the shuffleable items anew when no move is left on the board.</summary>
public sealed class GridShuffleManager(Grid grid)
{
    readonly Busy locker = new("shuffle");

    public bool IsAnyItemShuffling => locker.Any;

    /// <summary>The player is told once a shuffle.</summary>
    public event Action ShuffleStarted = () => { };

    public void Shuffle()
    {
        if (IsAnyItemShuffling || grid.LevelManager.RecentlyStateChanged) return;
        grid.Begin(DealAnew());
    }

    IEnumerator<Wait> DealAnew()
    {
        using (locker.Hold(grid))
        {
            ShuffleStarted();
            Deal();
            yield return Wait.Seconds(.9);
        }
        grid.SetCurrentState(GridState.Idle);
    }

    void Deal()
    {
        var cells = grid.Cells.Where(cell => cell.CurrentItem is { CanShuffle: true }).ToList();
        var items = cells.ConvertAll(cell => cell.CurrentItem!);
        foreach (var item in items) item.SetCurrentCell(null);
        foreach (var item in items)
        {
            int drawn = grid.Run.Rules.Next(cells.Count);
            Send(item, cells[drawn]);
            cells.RemoveAt(drawn);
        }
    }

    static void Send(CellContent item, Cell cell)
    {
        item.SetCurrentCell(cell, resetPosition: false, updateSorting: false);
        item.Object.Sequence()
            .At(.3, item.Object.MoveTo(cell.Position, .6).With(Ease.InOutBack))
            .At(.4, item.UpdateSortingLayer);
    }
}
