using System.Numerics;

namespace Wemble.Board;

/// <summary>
/// Gravity and refill. Items fall straight down or through portals, never sideways. When nothing falls any more the board
/// turns Idle, and a spent move is charged.
/// </summary>
public sealed class FallManager(Grid grid)
{
    const float SpawnDistance = 1.6f;
    readonly List<CellContent> falling = [];
    Cell[] cellsFromBelow = [], spawnerCells = [];
    float spawnHeight;

    /// <summary>Nothing falls and no tap is taken while it is held.</summary>
    public Busy FallBlocker { get; } = new("fall blocker");

    /// <summary>Nothing falls while it is held.</summary>
    public Busy MechanicAnimation { get; } = new("mechanic animation");

    public bool IsRunning { get; set; }
    public bool IsAnyItemFalling => falling.Count > 0;
    public bool IsPaused => FallBlocker.Any || MechanicAnimation.Any;

    /// <summary>Nothing falls, holds the falls back, or is about to fall: cells that have just opened are only filled in the next frame.</summary>
    public bool IsAtRest => !IsAnyItemFalling && !IsPaused && !(IsRunning && (Array.Exists(cellsFromBelow, CanMoveDown) || Array.Exists(spawnerCells, CanSpawn)));

    /// <summary>A spawner still has to fill its cell, now or once the cell is open again.</summary>
    public bool IsRefillDue => Array.Exists(spawnerCells, static cell => !cell.HasContent);

    internal void Init()
    {
        cellsFromBelow = [.. grid.Cells.GroupBy(cell => cell.X).SelectMany(column => column.OrderByDescending(cell => cell.Y))];
        spawnerCells = [.. cellsFromBelow.Where(cell => cell.IsSpawnerCell)];
        spawnHeight = grid.RowCount + 1;
    }

    internal void Frame()
    {
        if (IsRunning && !IsPaused)
        {
            MoveDown();
            Refill();
            if (!IsAnyItemFalling && grid.CurrentState != GridState.Idle) grid.SetCurrentState(GridState.Idle);
        }
        MoveFalling();
    }

    /// <summary>From the bottom up, so that a whole stack moves into a hole at once.</summary>
    void MoveDown()
    {
        foreach (var cell in cellsFromBelow)
            if (CanMoveDown(cell)) MoveCellContent(cell, cell.FirstExistingBottomCell!);
    }

    static bool CanMoveDown(Cell cell) => cell is { FirstExistingBottomCell: { HasContent: false, CanItemFallInside: true }, HasContent: true, CurrentItem.CanFall: true };

    public void MoveCellContent(Cell source, Cell dest)
    {
        var item = source.CurrentItem!;
        item.SetCurrentCell(dest, resetPosition: false);
        item.FallTo(dest.Position);
    }

    void Refill()
    {
        foreach (var cell in spawnerCells)
            if (CanSpawn(cell) && cell.SpawnNewItem() is { IsRecycled: false } item) DropIn(item, cell);
    }

    static bool CanSpawn(Cell cell) => cell is { HasContent: false, CanItemFallFromThisCell: true, CanItemFallInside: true };

    void DropIn(CellContent item, Cell cell)
    {
        item.SetCurrentCell(cell, resetPosition: false);
        item.SpawnRecently = true;
        item.HideAbove(cell.Position.Y + .5f);
        item.Object.Position = cell.Position with { Y = SpawnHeight(cell) };
        item.FallTo(cell.Position);
    }

    /// <summary>Two that come quickly keep their distance.</summary>
    float SpawnHeight(Cell cell) =>
        cell.FirstExistingBottomCell?.CurrentItem is { IsFalling: true, SpawnRecently: true } before && before.Object.Position.Y > spawnHeight - .2f
            ? before.Object.Position.Y + SpawnDistance
            : spawnHeight;

    internal void Drop(CellContent item, Vector3 place)
    {
        if (!item.Fall.Add(place)) return;
        falling.Add(item);
        item.OnFallingStart();
    }

    internal void Stop(CellContent item)
    {
        item.Fall.Reset();
        falling.Remove(item);
    }

    void MoveFalling()
    {
        float seconds = (float)grid.Clock.Delta;
        for (int i = 0; i < falling.Count; i++)
        {
            var item = falling[i];
            var place = item.Object.Position;
            if (item.Fall.IsThroughPortal(place))
            {
                place = item.Fall.OutOfPortal;
                item.GrowOutOfPortal();
            }
            bool hasLanded = item.Fall.Move(ref place, seconds);
            item.Object.Position = place;
            if (item.SpawnRecently) item.ComeOut();
            if (!hasLanded) continue;
            falling.RemoveAt(i--);
            item.Land();
        }
    }
}
