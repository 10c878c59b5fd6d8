using Wemble.Level;

namespace Wemble.Board;

/// <summary>Four scoops, each eaten by a clear beside it.</summary>
[Tile(RuntimeTileType.IceCream)]
public sealed class IceCream : CellContent
{
    const int Scoops = 4;
    HitCooldown cooldown = new(frames: 10);
    Puppet cup = null!;

    /// <summary>Scoops already eaten.</summary>
    public int Layer { get; private set; }

    public override int HitsLeft => Scoops - Layer;
    public override int BaseSortingLayer => 5 * Y + 14;

    protected override void Created()
    {
        base.Created();
        cup = Content.Add(new Puppet("ice-cream"));
    }

    /// <summary>The level names the stage it begins with: 1 is full.</summary>
    public override void SetUp(RuntimeCellInfo info)
    {
        Layer = Math.Clamp(info.LayerCount - 1, 0, Scoops - 1);
        cup.Play(Layer == 0 ? "Full" : IdleName, loop: true);
    }

    string IdleName => Layer == 3 ? "3__Idle" : $"{Layer}_Idle";

    public override void ExtractRecent() => cooldown.Restart(Clock);

    public override void Hit(HitType type, MatchType colour)
    {
        if (Layer >= Scoops) return;
        if (type == HitType.ForceToDestructItem) Begin(Leave(isEaten: false));
        else if (type == HitType.SpecialItem || (cooldown.TryStart(Clock) && type == HitType.NeighbourItem)) EatScoop();
    }

    void EatScoop()
    {
        Layer++;
        Grid.PlaySound("ICE_CREAM");
        Grid.Visuals.PlayEffect($"ice-cream-{Layer}", Object.Position);
        if (Layer == Scoops)
        {
            Begin(Leave(isEaten: true));
            return;
        }
        BringToFront(cup.Length($"{Layer}"));
        cup.Play($"{Layer}", loop: false);
        cup.Queue(IdleName, loop: true);
    }

    IEnumerator<Wait> Leave(bool isEaten)
    {
        using var winLock = Grid.LevelManager.WinLocker.Hold(this);
        Layer = Scoops;
        IsRecycled = true;
        if (isEaten)
        {
            SortingOrder = BaseSortingLayer + 100;
            var last = cup.Play("Out", loop: false);
            yield return Wait.Until(() => last.IsOver);
        }
        else BurstAndHide($"ice-cream-{Scoops}");
        Grid.CountTarget(ItemType, MatchType);
        SetCurrentCell(null);
        yield return Wait.Seconds(.2);
        RemoveAfterAnimation();
    }
}
