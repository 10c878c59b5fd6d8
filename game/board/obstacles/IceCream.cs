using Wemble.Level;

namespace Wemble.Board;

/// <summary>A cup with four scoops of ice cream. Each hit takes one scoop.</summary>
[Tile(RuntimeTileType.IceCream)]
public sealed class IceCream : CellContent
{
    const int ScoopCount = 4;
    HitCooldown cooldown = new(frames: 10);
    Puppet cup = null!;

    /// <summary>How many scoops have been eaten.</summary>
    public int Layer { get; private set; }

    public override int HitsLeft => ScoopCount - Layer;
    public override int BaseSortingLayer => 5 * Y + 14;  // unlike other items, cups in lower rows are drawn over those in upper rows

    protected override void Created()
    {
        base.Created();
        cup = Content.Add(new Puppet("ice-cream"));
    }

    /// <summary>The level gives the stage of the cup, from 1 for a full cup to 4.</summary>
    public override void SetUp(RuntimeCellInfo info)
    {
        Layer = Math.Clamp(info.LayerCount - 1, 0, ScoopCount - 1);
        cup.Play(Layer == 0 ? "Full" : IdleAnimation, loop: true);
    }

    string IdleAnimation => Layer == 3 ? "3__Idle" : $"{Layer}_Idle";  // the name of the last one has two underscores

    public override void ExtractRecent() => cooldown.StartForBrokenCover(Clock);

    public override void Hit(HitType type, MatchType colour)
    {
        if (Layer >= ScoopCount) return;
        if (type == HitType.ForceToDestructItem) Begin(Leave(isEaten: false));
        else if (type == HitType.SpecialItem) EatScoop();
        else if (cooldown.TryStart(Clock) && type == HitType.NeighbourItem) EatScoop();
    }

    void EatScoop()
    {
        Layer++;  // the number of eaten scoops
        Grid.PlaySound("ICE_CREAM");
        Grid.Visuals.PlayEffect($"ice-cream-{Layer}", Object.Position);
        if (HitsLeft == 0)
        {
            Begin(Leave(isEaten: true));
            return;
        }
        string eatAnimation = $"{Layer}";
        BringToFront(seconds: cup.Length(eatAnimation));
        cup.Play(eatAnimation, loop: false);
        cup.Queue(IdleAnimation, loop: true);
    }

    /// <param name="isEaten">False if something has destroyed the cup before it was empty.</param>
    IEnumerator<Wait> Leave(bool isEaten)
    {
        using var winLock = Grid.LevelManager.WinLocker.Hold(this);
        Layer = ScoopCount;  // all scoops count as eaten, so further hits do nothing
        IsLeaving = true;  // the cell counts as empty, though the cup is still seen in it
        if (isEaten)
        {
            SortingOrder = BaseSortingLayer + 100;
            var lastAnimation = cup.Play("Out", loop: false);
            yield return Wait.Until(() => lastAnimation.IsOver);
        }
        else BurstAndShrinkAway($"ice-cream-{ScoopCount}");
        Grid.CheerCharacter();  // also in levels that have no target for ice cream
        Grid.CountTarget(ItemType, MatchType, cheersCharacter: false);
        SetCurrentCell(null);
        yield return Wait.Seconds(.2);
        RemoveAfterAnimation();
    }
}
