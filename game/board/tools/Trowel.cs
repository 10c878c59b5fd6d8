using System.Numerics;

namespace Wemble.Board;

/// <summary>The tool that hits a single cell.</summary>
public sealed class Trowel(Grid grid) : Tool(grid)
{
    public override BoosterType Type => BoosterType.Trowel;
    public override bool CanBeUsedOn(CellContent item) => item.BoosterTrowelCanBeUsed;

    protected override IEnumerator<Wait> AnimateAndHit(Cell tappedCell)
    {
        var trowel = ShowPuppet("trowel", tappedCell.Position + new Vector3(.5f, 0, 0));
        trowel.Play("animation", loop: false);
        MarkBoardAsMoving();
        yield return Wait.Seconds(.3);

        // The trowel goes into the earth.
        Grid.PlaySound("SHOVEL");
        Grid.Visuals.PlayEffect("earth", tappedCell.Position + new Vector3(0, -.4f, 0));
        if (tappedCell.HasContent) tappedCell.CurrentItem!.SortingOrder = 210;  // in front of all other items
        yield return Wait.Seconds(.2);

        // It lifts the item a little.
        var liftedItem = tappedCell.HasContent ? tappedCell.CurrentItem : null;
        if (liftedItem != null)
        {
            liftedItem.Content.TurnTo(15, .2);
            liftedItem.Content.MoveBy(new Vector3(-.1f, 0, 0), .2);
        }
        yield return Wait.Seconds(.2);

        // It puts the item back and hits it.
        if (liftedItem is { IsGone: false })
        {
            liftedItem.ResetContentPose();
            liftedItem.UpdateSortingLayer();
        }
        if (tappedCell.HasContent) tappedCell.Hit(HitType.SpecialItem);
        Grid.Visuals.PlayEffectInFront("dug-out", tappedCell.Position);
        yield return Wait.Seconds(1);
        RemovePuppet(trowel);
    }
}
