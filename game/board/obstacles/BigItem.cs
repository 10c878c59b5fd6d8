using System.Numerics;
using Wemble.Level;

namespace Wemble.Board;

/// <summary>
/// An item of several cells, two by two unless it says otherwise. It stands in the lower left one; the others hold stand-ins that
/// pass every hit on to it.
/// </summary>
public abstract class BigItem : CellContent
{
    static readonly (int X, int Y)[] square = [(1, 0), (1, -1), (0, -1)];
    BigItemPart[] parts = [];

    /// <summary>Its other cells, seen from its own.</summary>
    protected virtual IReadOnlyList<(int X, int Y)> OtherCells => square;

    /// <summary>The same for an item that is only described yet; none for one of a single cell.</summary>
    public static IReadOnlyList<(int X, int Y)> OtherCellsOf(RuntimeCellInfo info) =>
        info.TileType == RuntimeTileType.SoftDrink ? [SoftDrink.NeckOf(info.DrinkDirection)] : TileFactory.IsLarge(info.TileType) ? square : [];

    protected BigItemPart PartAt(int index) => parts[index];

    public override bool CanFall => false;

    protected override Vector3 Middle => new(.5f, .5f, 0);

    public override Cell? CurrentCell
    {
        get => base.CurrentCell;
        set
        {
            base.CurrentCell = value;
            if (value == null) FreeParts();
            else TakeParts(value);
        }
    }

    void TakeParts(Cell corner)
    {
        var places = OtherCells;
        if (parts.Length == 0) parts = [.. places.Select(_ => new SceneObject("part", Grid.BoardRoot).Add(new BigItemPart(this)))];
        for (int i = 0; i < parts.Length; i++)
        {
            var cell = Grid.GetCellAt(corner.X + places[i].X, corner.Y + places[i].Y);
            if (HoldsAnother(cell)) PushOut(cell!.CurrentItem!.Master);
            parts[i].Init(Grid);
            parts[i].SetCurrentCell(cell);
        }
    }

    /// <summary>It fell in while a chain held this one, and the level may need it. A special at work leaves by itself.</summary>
    static void PushOut(CellContent item)
    {
        if (item is not SpecialItem { IsFired: true }) item.HitItem(canChangeTarget: true);
    }

    protected bool HoldsAnother(Cell? cell) => cell is { HasContent: true } && cell.CurrentItem!.Master != this;

    void FreeParts()
    {
        foreach (var part in parts) part.SetCurrentCell(null);
    }

    protected override void Destroyed()
    {
        foreach (var part in parts) part.Object.Destroy();
    }
}

/// <summary>Stands for a larger item in one of its other cells.</summary>
public sealed class BigItemPart(BigItem master) : CellContent
{
    public override CellContent Master => master;
    public override bool CanFall => false;
    public override bool BoosterTrowelCanBeUsed => master.BoosterTrowelCanBeUsed;
    public override bool BoosterWaterpipeCanBeUsed => master.BoosterWaterpipeCanBeUsed;
    public override void Hit(HitType type, MatchType colour) => master.Hit(type, colour);
    public override void DoSingleClick() => master.DoSingleClick();
}
