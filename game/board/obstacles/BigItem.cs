using Wemble.Host;

namespace Wemble.Board;

/// <summary>
/// An item of two by two cells. It stands in the lower left one; the others hold stand-ins that pass every hit on to it.
/// </summary>
public abstract class BigItem : CellContent
{
    BigItemPart[] parts = [];

    public override bool CanFall => false;

    protected override void Created()
    {
        base.Created();
        Content.Position = new(.5f, .5f, 0);
    }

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
        if (parts.Length == 0)
            parts = [.. Enumerable.Range(0, 3).Select(_ => new SceneObject("part", Grid.Items).Add(new BigItemPart(this)))];
        Cell?[] cells = [Grid.GetCellAt(corner.X + 1, corner.Y), Grid.GetCellAt(corner.X + 1, corner.Y - 1), Grid.GetCellAt(corner.X, corner.Y - 1)];
        for (int i = 0; i < parts.Length; i++)
        {
            parts[i].Init(Grid);
            parts[i].SetCurrentCell(cells[i]);
        }
    }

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
    public override bool CanFall => master.CanFall;
    public override bool BoosterTrowelCanBeUsed => master.BoosterTrowelCanBeUsed;
    public override bool BoosterWaterpipeCanBeUsed => master.BoosterWaterpipeCanBeUsed;
    public override void Hit(HitType type, MatchType colour) => master.Hit(type, colour);
    public override void DoSingleClick() => master.DoSingleClick();
}
