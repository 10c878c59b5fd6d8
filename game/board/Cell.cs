using System.Numerics;
using Wemble.Level;

namespace Wemble.Board;

/// <summary>
/// One square of the board. Row 0 is the top row. A cell holds at most one item. <see cref="CurrentItem"/> and
/// <see cref="CellContent.CurrentCell"/> always point at each other.
/// </summary>
public sealed class Cell(Grid grid, RuntimeCellInfo info, int x, int y)
{
    // The first four are the straight directions: left, right, up, down.
    static readonly (int X, int Y)[] directions = [(-1, 0), (1, 0), (0, -1), (0, 1), (-1, -1), (1, -1), (-1, 1), (1, 1)];

    CellContent? currentItem;
    Cell[]? straightNeighbours, neighboursWithDiagonals;
    Busy? fallLocks;

    public Grid Grid { get; } = grid;
    public RuntimeCellInfo BaseInfo { get; } = info;
    public int X { get; } = x;
    public int Y { get; } = y;

    /// <summary>The cell's centre, relative to <see cref="Grid.BoardRoot"/>.</summary>
    public Vector3 Position { get; } = grid.PositionAt(x, y);
    public Vector3 WorldPosition => Grid.BoardRoot.ToWorld(Position);

    /// <summary>False for holes in the board.</summary>
    public bool IsExist { get; internal set; }

    /// <summary>Whether the cell is an exit, where watermelons leave the board.</summary>
    public bool IsFloor { get; internal set; }
    public bool HasBubble { get; private set; }

    /// <summary>The cell that this cell's item falls into next, across holes and through portals. Null if it can't fall further.</summary>
    public Cell? FirstExistingBottomCell { get; internal set; }

    /// <summary>For an exit cell: the spawner that fills the exit's column.</summary>
    public Cell? FloorSpawnerCell { get; internal set; }

    public bool IsSpawnerCell { get; internal set; }

    /// <summary>What this spawner makes. If the list is empty, it uses the level's common list.</summary>
    public IReadOnlyList<SpawnItemModel> CustomSpawns { get; internal set; } = [];

    /// <summary>The item that a sign above this spawner announces. Null if there is no sign.</summary>
    public SpawnType? SpawnHint { get; internal set; }

    /// <summary>Whether items disappear into a portal here. They come out of <see cref="CellAfterPortal"/>.</summary>
    public bool IsPortalExitPoint => CellAfterPortal != null;
    public Cell? CellAfterPortal { get; internal set; }

    /// <summary>Whether items come out of a portal here. They have disappeared at <see cref="CellBeforePortal"/>.</summary>
    public bool IsPortalEntry => CellBeforePortal != null;
    public Cell? CellBeforePortal { get; internal set; }

    /// <summary>The key of the group (<see cref="ChainInfo"/>) that the cell belongs to. -1 if it is in no group.</summary>
    public int ChainKey { get; internal set; } = -1;
    public bool IsIncludedInAnyChain => ChainKey >= 0;

    /// <summary>Whether the cell's item is about to be replaced, by a special that its group turns into or by a pumped balloon.</summary>
    public bool IsReservedToChange { get; internal set; }

    public CellContent? CurrentItem
    {
        get => currentItem;
        set
        {
            if (currentItem == value) return;
            var previousItem = currentItem;
            currentItem = value;
            if (previousItem?.CurrentCell == this) previousItem.CurrentCell = null;
            if (value != null) value.CurrentCell = this;
        }
    }

    /// <summary>False if the cell is empty, or if its item has left the board and is only flying away.</summary>
    public bool HasContent => currentItem is { IsLeaving: false };

    /// <summary>Lets nothing fall into the cell until the lease ends.</summary>
    public Lease BlockFalls(Component owner)
    {
        fallLocks ??= new($"falls into {this}");
        return fallLocks.Hold(owner);
    }

    public bool CanItemFallInside => fallLocks == null || !fallLocks.Any;
    public bool CanItemFallFromThisCell => currentItem?.CanFall ?? true;

    public void OnCellClicked() => Grid.UserClickOnCell(this);

    public void Hit(HitType type, MatchType colour = MatchType.None)
    {
        if (currentItem == null) return;
        if (HasBubble && PopsBubble(type, currentItem)) RemoveBubble();
        currentItem?.Hit(type, colour);
    }

    /// <summary>Whether a hit of this type pops the bubble around the item.</summary>
    static bool PopsBubble(HitType type, CellContent item)
    {
        bool isTile = CoreTypeHelper.IsSolidColorType(item.ItemType);
        bool isSpecial = CoreTypeHelper.IsSpecialItem(item.ItemType);
        return type switch
        {
            HitType.UserMatchChain or HitType.SpecialItem => isTile || isSpecial,
            HitType.SingleItemClick => isSpecial,
            _ => false,
        };
    }

    public void AddBubble()
    {
        HasBubble = true;
        Grid.Visuals.UpdateBubble(this);
    }

    public void RemoveBubble()
    {
        if (!HasBubble) return;
        HasBubble = false;
        Grid.PlaySound("BUBBLE");
        Grid.Visuals.UpdateBubble(this);
        Grid.Targets.Decrease(ItemType.Bubble, MatchType.None);
        Grid.CheerCharacter();
        Grid.PlaySound("TARGET");  // also in levels that have no target for bubbles
    }

    /// <summary>The existing cells to the left, right, top and bottom, in this order. The diagonal ones follow if asked for.</summary>
    public Cell[] GetNeighbours(bool withDiagonals = false)
    {
        if (withDiagonals) return neighboursWithDiagonals ??= FindNeighbours(directionCount: 8);
        return straightNeighbours ??= FindNeighbours(directionCount: 4);
    }

    Cell[] FindNeighbours(int directionCount) =>
        [.. directions.Take(directionCount)
            .Select(direction => Grid.GetCellAt(X + direction.X, Y + direction.Y))
            .OfType<Cell>()
            .Where(cell => cell.IsExist)];

    /// <summary>
    /// Makes the next item that comes out of this spawner: a watermelon if one is due, otherwise a random item from the spawner's own
    /// list or the level's common list.
    /// </summary>
    public CellContent SpawnNewItem()
    {
        if (IsWatermelonDue()) return SpawnWatermelon();
        if (CustomSpawns.Count > 0) return Grid.LevelBuilder.GenerateItemCustom(X, Y, CustomSpawns);
        return Grid.LevelBuilder.GenerateItemRuntime(X, Y);
    }

    /// <summary>
    /// A watermelon comes if the target needs more of them than the board has, and if one has left the board from this column.
    /// </summary>
    bool IsWatermelonDue()
    {
        if (!Grid.Targets.HasTargetType(ItemType.Watermelon, MatchType.None)) return false;
        int needed = Grid.Targets.GetRemainingTargetCount(ItemType.Watermelon, MatchType.None);
        int onBoard = Grid.LevelBuilder.ItemInBoard(ItemType.Watermelon, MatchType.None);
        return needed > onBoard && Grid.LevelBuilder.CanSpawnWaterMelon(this);
    }

    /// <summary>Makes a watermelon to replace one that has left the board from this column.</summary>
    CellContent SpawnWatermelon()
    {
        Grid.LevelBuilder.DecreaseSpawnItemInCell(this);  // the one that has left counts as replaced
        return Grid.LevelBuilder.CreateNewItemByRuntimeInfo(new(RuntimeTileType.Watermelon, MatchType.None), X, Y);
    }

    public override string ToString() => $"Cell ({X} , {Y})";
}
