using System.Numerics;

namespace Wemble.Board;

/// <summary>
/// Lets items fall into empty cells, and lets spawners fill the board again. Items fall straight down or through portals, never
/// sideways. When nothing falls any more, the board becomes Idle and the player's move is spent.
/// </summary>
public sealed class FallManager(Grid grid)
{
    const float SpawnDistance = 1.6f;

    readonly List<CellContent> fallingItems = [];
    Cell[] cellsFromBottom = [], spawnerCells = [];
    float spawnHeight;

    /// <summary>While this or <see cref="MechanicAnimation"/> is held, nothing starts to fall and the board takes no taps.</summary>
    public Busy FallBlocker { get; } = new("fall blocker");

    /// <summary>Works like <see cref="FallBlocker"/>.</summary>
    public Busy MechanicAnimation { get; } = new("mechanic animation");

    public bool IsRunning { get; set; }
    public bool IsAnyItemFalling => fallingItems.Count > 0;
    public bool IsPaused => FallBlocker.Any || MechanicAnimation.Any;

    /// <summary>Whether nothing falls, and nothing will start to fall in the next frame either.</summary>
    public bool IsAtRest
    {
        get
        {
            if (IsAnyItemFalling || IsPaused) return false;
            if (!IsRunning) return true;
            return !Array.Exists(cellsFromBottom, CanMoveDown) && !Array.Exists(spawnerCells, CanSpawn);
        }
    }

    /// <summary>Whether a spawner's cell is empty. It will be filled, perhaps only after falls into the cell are allowed again.</summary>
    public bool IsRefillDue => Array.Exists(spawnerCells, static cell => !cell.HasContent);

    internal void Init()
    {
        cellsFromBottom = [.. grid.Cells.GroupBy(cell => cell.X).SelectMany(column => column.OrderByDescending(cell => cell.Y))];
        spawnerCells = [.. cellsFromBottom.Where(cell => cell.IsSpawnerCell)];
        spawnHeight = grid.RowCount + 1;
    }

    internal void Frame()
    {
        if (IsRunning && !IsPaused)
        {
            StartFalls();
            Refill();
            if (!IsAnyItemFalling && grid.CurrentState != GridState.Idle) grid.SetCurrentState(GridState.Idle);
        }
        AdvanceFalls();  // also during a pause: items that are falling already go on
    }

    /// <summary>Goes from the bottom to the top, so that all items above a hole start to fall in the same frame.</summary>
    void StartFalls()
    {
        foreach (var cell in cellsFromBottom)
            if (CanMoveDown(cell)) MoveCellContent(cell, cell.FirstExistingBottomCell!);
    }

    static bool CanMoveDown(Cell cell)
    {
        bool isFreeBelow = cell.FirstExistingBottomCell is { HasContent: false, CanItemFallInside: true };
        return isFreeBelow && cell is { HasContent: true, CurrentItem.CanFall: true };
    }

    public void MoveCellContent(Cell source, Cell dest)
    {
        var item = source.CurrentItem!;
        item.SetCurrentCell(dest, resetPosition: false);
        item.FallTo(dest.Position);
    }

    void Refill()
    {
        foreach (var cell in spawnerCells)
            if (CanSpawn(cell)) DropIntoColumn(cell.SpawnNewItem(), cell);
    }

    /// <summary>
    /// Whether a spawner's cell is empty and may be filled. An item that is flying away from the cell is still linked to it: if that item
    /// can't fall, the spawner waits until it is gone.
    /// </summary>
    static bool CanSpawn(Cell cell) => cell is { HasContent: false, CanItemFallFromThisCell: true, CanItemFallInside: true };

    void DropIntoColumn(CellContent item, Cell spawner)
    {
        item.SetCurrentCell(spawner, resetPosition: false);
        item.SpawnRecently = true;
        item.HideAboveColumn(topEdge: spawner.Position.Y + .5f);
        item.Object.Position = spawner.Position with { Y = SpawnHeightFor(spawner) };
        item.FallTo(spawner.Position);
    }

    /// <summary>
    /// New items start just above the board. If the last one is still up there, the next one starts at a distance above it.
    /// </summary>
    float SpawnHeightFor(Cell spawner)
    {
        var itemBelow = spawner.FirstExistingBottomCell?.CurrentItem;
        if (itemBelow is not { IsFalling: true, SpawnRecently: true }) return spawnHeight;
        float heightOfItemBelow = itemBelow.Object.Position.Y;
        return heightOfItemBelow > spawnHeight - .2f ? heightOfItemBelow + SpawnDistance : spawnHeight;
    }

    internal void StartOrExtendFall(CellContent item, Vector3 position)
    {
        bool hasStarted = item.Fall.AddTarget(position);
        if (!hasStarted) return;
        fallingItems.Add(item);
        item.OnFallingStart();
    }

    internal void Stop(CellContent item)
    {
        item.Fall.Reset();
        fallingItems.Remove(item);
    }

    void AdvanceFalls()
    {
        float seconds = (float)grid.Clock.Delta;
        for (int i = 0; i < fallingItems.Count; i++)
        {
            var item = fallingItems[i];
            var position = item.Object.Position;
            if (item.Fall.MustTakePortal(position))
            {
                position = item.Fall.PositionAfterPortal;
                item.GrowOutOfPortal();
            }
            bool hasLanded = item.Fall.Advance(ref position, seconds);
            item.Object.Position = position;
            if (item.SpawnRecently) item.UpdateHiddenPart();  // new items come out from behind the board's frame
            if (!hasLanded) continue;
            fallingItems.RemoveAt(i);
            i--;
            item.Land();
        }
    }
}
