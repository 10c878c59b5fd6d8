using System.Numerics;

namespace Wemble.Board;

/// <summary>Digs out one cell.</summary>
public sealed class Trowel(Grid grid) : Tool(grid)
{
    public override BoosterType Type => BoosterType.Trowel;
    public override bool CanBeUsedOn(CellContent item) => item.BoosterTrowelCanBeUsed;

    protected override IEnumerator<Wait> Work(Cell cell)
    {
        var trowel = Show("trowel", cell.Position + new Vector3(.5f, 0, 0));
        trowel.Play("animation", loop: false);
        Grid.SetCurrentState(GridState.Falling);
        yield return Wait.Seconds(.3);
        Grid.PlaySound("SHOVEL");
        Grid.Visuals.PlayEffect("earth", cell.Position + new Vector3(0, -.4f, 0));
        if (cell.HasContent) cell.CurrentItem!.SortingOrder = 210;
        yield return Wait.Seconds(.2);
        var lifted = cell.HasContent ? cell.CurrentItem : null;
        if (lifted != null)
        {
            lifted.Content.TurnTo(15, .2);
            lifted.Content.MoveTo(new Vector3(-.1f, 0, 0), .2).By();
        }
        yield return Wait.Seconds(.2);
        if (lifted is { IsGone: false })
        {
            lifted.ResetContentPose();
            lifted.UpdateSortingLayer();
        }
        if (cell.HasContent) cell.Hit(HitType.SpecialItem);
        Grid.Visuals.PlayEffectInFront("dug-out", cell.Position);
        yield return Wait.Seconds(1);
        PutAway(trowel);
    }
}
