using System.Numerics;
using Wemble.Host;

namespace Wemble.Board;

/// <summary>A magic hat that never goes: every touching clear lets a ladybug fly to its target.</summary>
[Tile(RuntimeTileType.Ladybug)]
public sealed class Ladybug : CellContent
{
    const double OutOfTheHatSeconds = .31, TrickSeconds = .85;
    const float OverTheRim = .4f, SizeInTheHat = .6f;
    Puppet hat = null!;

    public override ItemType ItemType => ItemType.LadybugCreator;
    public override bool CanFall => false;

    protected override void Created()
    {
        base.Created();
        hat = Content.Add(new Puppet("magic-hat"));
        hat.Play("Idle", loop: true);
    }

    public override void Hit(HitType type, MatchType colour)
    {
        if (type is not (HitType.NeighbourItem or HitType.SpecialItem or HitType.ForceToDestructItem)) return;
        if (!Grid.Targets.CanAcceptAsTarget(ItemType.Ladybug, MatchType.None)) return;
        hat.Play("Move", loop: false);
        hat.Queue("Creation", loop: false);
        hat.Queue("Idle", loop: true);
        ComeForward(TrickSeconds);
        Grid.PlaySound("LADY");
        Begin(Release());
    }

    IEnumerator<Wait> Release()
    {
        using var decision = Grid.LevelManager.WinLocker.Hold(this);
        yield return Wait.Seconds(OutOfTheHatSeconds);
        Grid.Cheer();
        var bug = new SceneObject("ladybug", Grid.Items) { Position = Object.Position + new Vector3(0, OverTheRim, 0), Scale = new(SizeInTheHat, SizeInTheHat, 1) };
        bug.Add(new Puppet("ladybug") { Order = X * 20 + 2000 }).Play("Move", loop: true);
        var target = Grid.Items.ToLocal(Grid.Targets.GetTargetPos(ItemType.Ladybug, MatchType.None));
        double far = .1 * X;  // the farther it has to go, the longer it takes
        yield return Wait.For(bug.Sequence()
            .At(0, bug.MoveTo(Object.Position + Vector3.UnitY, .5))
            .At(0, bug.ScaleTo(1, .3).With(Ease.OutBack))
            .At(.5, bug.MoveTo(target, 1 + far))
            .At(1.3 + far, bug.ScaleTo(.3f, .2)));
        bug.Destroy();
        Grid.CountTarget(ItemType.Ladybug, MatchType.None, isGoodNews: false);
    }
}
