using System.Numerics;
using Wemble.Level;

namespace Wemble.Board;

/// <summary>One square of the board. Row 0 is the top one. It holds at most one item; both point at each other at all times.</summary>
public sealed class Cell(Grid grid, RuntimeCellInfo info, int x, int y)
{
    CellContent? currentItem;
    Cell[]? straightNeighbours, allNeighbours;
    Busy? rejections;

    public Grid Grid { get; } = grid;
    public RuntimeCellInfo BaseInfo { get; } = info;
    public int X { get; } = x;
    public int Y { get; } = y;

    /// <summary>Its middle in the board's own space, where all items live.</summary>
    public Vector3 Position { get; } = new(x, grid.RowCount - y, 0);
    public Vector3 WorldPosition => Grid.BoardRoot.ToWorld(Position);

    public bool IsExist { get; internal set; }
    public bool IsFloor { get; internal set; }
    public bool HasBubble { get; private set; }

    /// <summary>The cell an item in this one falls into next; null when it stays.</summary>
    public Cell? FirstExistingBottomCell { get; internal set; }

    /// <summary>For an exit: the spawner that feeds its column.</summary>
    public Cell? FloorSpawnerCell { get; internal set; }

    public bool IsSpawnerCell { get; internal set; }
    public IReadOnlyList<SpawnItemModel> CustomSpawns { get; internal set; } = [];
    public SpawnType? SpawnHint { get; internal set; }

    /// <summary>Items leave here and come back at <see cref="PortalEntry"/>.</summary>
    public bool IsPortalExitPoint => PortalEntry != null;
    public Cell? PortalEntry { get; internal set; }
    public bool IsPortalEntry => PortalExit != null;
    public Cell? PortalExit { get; internal set; }

    /// <summary>The group of the last scan that it belongs to; -1: none.</summary>
    public int ChainKey { get; internal set; } = -1;
    public bool IsIncludedInAnyChain => ChainKey >= 0;

    /// <summary>Its item is being gathered into a special.</summary>
    public bool IsReservedToChange { get; internal set; }

    public CellContent? CurrentItem
    {
        get => currentItem;
        set
        {
            if (currentItem == value) return;
            var before = currentItem;
            currentItem = value;
            if (before?.CurrentCell == this) before.CurrentCell = null;
            if (value != null) value.CurrentCell = this;
        }
    }

    /// <summary>False while the item is only flying away, though it is still linked.</summary>
    public bool HasContent => currentItem is { IsRecycled: false };

    /// <summary>Nothing falls into the cell while the owner holds this.</summary>
    public Lease BlockFalls(Component owner) => (rejections ??= new($"falls into {this}")).Hold(owner);
    public bool CanItemFallInside => rejections is not { Any: true };
    public bool CanItemFallFromThisCell => currentItem?.CanFall ?? true;

    public void OnCellClicked() => Grid.UserClickOnCell(this);

    public void Hit(HitType type, MatchType colour = MatchType.None)
    {
        if (currentItem == null) return;
        if (HasBubble && PopsBubble(type, currentItem)) RemoveBubble();
        currentItem?.Hit(type, colour);
    }

    static bool PopsBubble(HitType type, CellContent item) => type switch
    {
        HitType.UserMatchChain or HitType.SpecialItem => CoreTypeHelper.IsSolidColorType(item.ItemType) || CoreTypeHelper.IsSpecialItem(item.ItemType),
        HitType.SingleItemClick => CoreTypeHelper.IsSpecialItem(item.ItemType),
        _ => false,
    };

    public void AddBubble()
    {
        HasBubble = true;
        Grid.Visuals.BubbleChanged(this);
    }

    public void RemoveBubble()
    {
        if (!HasBubble) return;
        HasBubble = false;
        Grid.PlaySound("BUBBLE");
        Grid.Visuals.BubbleChanged(this);
        Grid.Targets.Decrease(ItemType.Bubble, MatchType.None);
        Grid.CheerCharacter();
        Grid.PlaySound("TARGET");
    }

    /// <summary>Left, right, up, down, then the diagonals; only cells that exist.</summary>
    public Cell[] GetNeighbours(bool withDiagonals = false) =>
        withDiagonals ? allNeighbours ??= FindNeighbours(8) : straightNeighbours ??= FindNeighbours(4);

    static readonly (int X, int Y)[] Around = [(-1, 0), (1, 0), (0, -1), (0, 1), (-1, -1), (1, -1), (-1, 1), (1, 1)];

    Cell[] FindNeighbours(int directions) =>
        [.. Around.Take(directions).Select(step => Grid.GetCellAt(X + step.X, Y + step.Y)).OfType<Cell>().Where(cell => cell.IsExist)];

    /// <summary>What comes out of this spawner next: a watermelon that is due, else a draw from its own list or the level's.</summary>
    public CellContent? SpawnNewItem()
    {
        var builder = Grid.LevelBuilder;
        if (IsWatermelonDue())
        {
            builder.DecreaseSpawnItemInCell(this);
            return builder.CreateNewItemByRuntimeInfo(new(RuntimeTileType.Watermelon, MatchType.None), X, Y);
        }
        return CustomSpawns.Count > 0 ? builder.GenerateItemCustom(X, Y, CustomSpawns) : builder.GenerateItemRuntime(X, Y);
    }

    bool IsWatermelonDue() =>
        Grid.Targets.HasTargetType(ItemType.Watermelon, MatchType.None)
        && Grid.Targets.GetRemainingTargetCount(ItemType.Watermelon, MatchType.None) > Grid.LevelBuilder.ItemInBoard(ItemType.Watermelon, MatchType.None)
        && Grid.LevelBuilder.CanSpawnWaterMelon(this);

    public override string ToString() => $"Cell ({X} , {Y})";
}
