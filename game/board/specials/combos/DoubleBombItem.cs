using Wemble.Host;

namespace Wemble.Board;

/// <summary>Two bombs: everything within three cells.</summary>
[Tile(RuntimeTileType.DoubleBomb)]
public sealed class DoubleBombItem : SpecialItem, ICombo
{
    const double FuseSeconds = 1.75;
    const int Reach = 3;

    protected override string PuppetName => "double-bomb";
    public override ItemType ItemType => ItemType.DoubleBomb;
    public override int BaseSortingLayer => 100;

    public void Launch(ChainInfo chain) => Fire();

    public override void Hit(HitType type, MatchType colour)
    {
        if (type == HitType.SpecialItem) Fire();
    }

    protected override IEnumerator<Wait> Work()
    {
        Grid.PlaySound("BOMB_MIXTURE");
        using var work = StartWork();
        using (Grid.FallManager.FallBlocker.Hold(this))
        {
            Looks.Play("Exp", loop: false);
            yield return Wait.Seconds(FuseSeconds);
            Looks.On = false;
            Grid.Looks.Throw("double-bomb-blast", Object.Position);
            for (int x = X - Reach; x <= X + Reach; x++)
                for (int y = Y - Reach; y <= Y + Reach; y++)
                    if ((x, y) != (X, Y)) Grid.GetCellAt(x, y)?.Hit(HitType.SpecialItem);
        }
        HitItem(canChangeTarget: true);
    }
}
