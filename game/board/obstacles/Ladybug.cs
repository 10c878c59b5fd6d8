using System.Numerics;

namespace Wemble.Board;

/// <summary>A magic hat that never goes: every touching clear lets a ladybug fly to its target.</summary>
[Tile(RuntimeTileType.Ladybug)]
public sealed class Ladybug : CellContent
{
    const double OutOfTheHatSeconds = .31, TrickSeconds = .85;
    const float OverTheRim = .4f, SizeInTheHat = .6f;
    const float Apart = 1.6f;  // two that leave together are seen as two
    Puppet hat = null!;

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
        BringToFront(TrickSeconds);
        Grid.PlaySound("LADY");
        Begin(Release());
    }

    IEnumerator<Wait> Release()
    {
        using var winLock = Grid.LevelManager.WinLocker.Hold(this);
        yield return Wait.Seconds(OutOfTheHatSeconds);
        Grid.CheerCharacter();
        Grid.Visuals.PlayEffect("hat-stars", Object.Position + new Vector3(0, OverTheRim, 0));
        var bug = NewBug();
        var above = Object.Position + new Vector3((Run.VisualRandom.NextSingle() - .5f) * Apart, 1, 0);
        var target = Grid.BoardRoot.ToLocal(Grid.Targets.GetTargetPos(ItemType.Ladybug, MatchType.None));
        float heading = MathF.Atan2(above.X - target.X, target.Y - above.Y) * 180 / MathF.PI;
        double far = .1 * X;  // the farther it has to go, the longer it takes
        yield return Wait.For(bug.Sequence()
            .At(0, bug.MoveTo(above, .5))
            .At(0, bug.ScaleTo(1, .3).With(Ease.OutBack))
            .At(.3, bug.TurnTo(heading, .35).With(Ease.OutBack))
            .At(.5, bug.MoveTo(target, 1 + far))
            .At(1.1 + far, bug.TurnTo(0, .4))
            .At(1.3 + far, bug.ScaleTo(.3f, .2)));
        bug.Destroy();
        Grid.CountTarget(ItemType.Ladybug, MatchType.None, cheersCharacter: false);
    }

    SceneObject NewBug()
    {
        var bug = Flyer.Create(Grid, Object.Position + new Vector3(0, OverTheRim, 0), "ladybug");
        bug.Scale = new(SizeInTheHat, SizeInTheHat, 1);
        bug.Add(new Glitter(Grid));
        var wings = bug.Add(new Puppet("ladybug") { CastsShadow = false });
        wings.Rate = .6 + .4 * Run.VisualRandom.NextDouble();
        wings.Play("Move", loop: true);
        return bug;
    }
}
