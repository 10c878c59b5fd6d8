using System.Numerics;
using Wemble.Level;

namespace Wemble.Board;

/// <summary>
/// Base class of items that cover several cells, usually two by two. The item itself lies in the lower left cell. Each of its other cells
/// contains a <see cref="BigItemPart"/> that passes all hits on to the item.
/// </summary>
public abstract class BigItem : CellContent
{
    static readonly (int X, int Y)[] otherCellsOfSquare = [(1, 0), (1, -1), (0, -1)];
    BigItemPart[] parts = [];

    /// <summary>The positions of the item's other cells, relative to its own cell.</summary>
    protected virtual IReadOnlyList<(int X, int Y)> OtherCells => otherCellsOfSquare;

    /// <summary>The <see cref="OtherCells"/> of an item that hasn't been made yet. Empty for items that cover only one cell.</summary>
    public static IReadOnlyList<(int X, int Y)> OtherCellsOf(RuntimeCellInfo info)
    {
        if (info.TileType == RuntimeTileType.SoftDrink) return [SoftDrink.StepToNeckOf(info.DrinkDirection)];
        return TileFactory.IsLarge(info.TileType) ? otherCellsOfSquare : [];
    }

    protected BigItemPart PartAt(int index) => parts[index];

    public override bool CanFall => false;

    protected override Vector3 ContentOffset => new(.5f, .5f, 0);

    public override Cell? CurrentCell
    {
        get => base.CurrentCell;
        set
        {
            base.CurrentCell = value;
            if (value == null) RemovePartsFromCells();
            else PutPartsIntoCells(value);
        }
    }

    void PutPartsIntoCells(Cell ownCell)
    {
        var offsets = OtherCells;
        if (parts.Length == 0) parts = [.. offsets.Select(_ => CreatePart())];
        for (int i = 0; i < parts.Length; i++)
        {
            var cell = Grid.GetCellAt(ownCell.X + offsets[i].X, ownCell.Y + offsets[i].Y);
            if (HasOtherItem(cell)) PushOut(cell!.CurrentItem!.Master);  // the whole item, even if only a part of it lies here
            parts[i].Init(Grid);
            parts[i].SetCurrentCell(cell);
        }
    }

    BigItemPart CreatePart() => new SceneObject("part", Grid.BoardRoot).Add(new BigItemPart(this));

    /// <summary>
    /// Clears another item from a cell that this large item needs. The other item fell in while the large item was under a chain. It is
    /// cleared as by a hit, because it may count for a target. A special that has fired leaves by itself.
    /// </summary>
    static void PushOut(CellContent item)
    {
        if (item is not SpecialItem { IsFired: true }) item.HitItem();
    }

    /// <summary>Whether the cell contains an item that isn't a part of this one.</summary>
    protected bool HasOtherItem(Cell? cell) => cell is { HasContent: true } && cell.CurrentItem!.Master != this;

    void RemovePartsFromCells()
    {
        foreach (var part in parts) part.SetCurrentCell(null);
    }

    protected override void Destroyed()
    {
        foreach (var part in parts) part.Object.Destroy();
    }
}

/// <summary>Lies in one of the other cells of a <see cref="BigItem"/>, and passes hits and taps on to it.</summary>
public sealed class BigItemPart(BigItem master) : CellContent
{
    public override CellContent Master => master;
    public override bool CanFall => false;
    public override bool BoosterTrowelCanBeUsed => master.BoosterTrowelCanBeUsed;
    public override bool BoosterWaterpipeCanBeUsed => master.BoosterWaterpipeCanBeUsed;
    public override void Hit(HitType type, MatchType colour) => master.Hit(type, colour);
    public override void DoSingleClick() => master.DoSingleClick();
}
