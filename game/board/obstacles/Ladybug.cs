using System.Numerics;

namespace Wemble.Board;

/// <summary>A magic hat that stays on the board until the level ends. Each hit lets a ladybug fly out of it to the target panel.</summary>
[Tile(RuntimeTileType.Ladybug)]
public sealed class Ladybug : CellContent
{
    const double SecondsToLeaveHat = .31, HatAnimationSeconds = .85;
    const float HatRimHeight = .4f, SpreadWidth = 1.6f;
    Puppet hat = null!;

    public override bool CanFall => false;

    protected override void Created()
    {
        base.Created();
        hat = Content.Add(new Puppet("magic-hat"));
        hat.Play("Idle", loop: true);
    }

    /// <summary>Lets a ladybug fly out of the magic hat in this cell.</summary>
    public override void Hit(HitType type, MatchType colour)
    {
        bool canOpenHat = type is HitType.NeighbourItem or HitType.SpecialItem or HitType.ForceToDestructItem;
        if (!canOpenHat) return;
        if (!Grid.Targets.CanAcceptAsTarget(ItemType.Ladybug, MatchType.None)) return;  // the level needs no more ladybugs
        hat.Play("Move", loop: false);
        hat.Queue("Creation", loop: false);
        hat.Queue("Idle", loop: true);
        BringToFront(HatAnimationSeconds);
        Grid.PlaySound("LADY");
        Begin(ReleaseLadybug());
    }

    IEnumerator<Wait> ReleaseLadybug()
    {
        using var winLock = Grid.LevelManager.WinLocker.Hold(this);
        yield return Wait.Seconds(SecondsToLeaveHat);
        Grid.CheerCharacter();
        Grid.Visuals.PlayEffect("hat-stars", Object.Position + new Vector3(0, HatRimHeight, 0));
        var ladybug = CreateLadybug();
        float aside = (Run.VisualRandom.NextSingle() - .5f) * SpreadWidth;  // random, so that several ladybugs don't hide each other
        var aboveHat = Object.Position + new Vector3(aside, 1, 0);
        var target = Grid.BoardRoot.ToLocal(Grid.Targets.GetTargetPos(ItemType.Ladybug, MatchType.None));
        float angleToTarget = MathF.Atan2(aboveHat.X - target.X, target.Y - aboveHat.Y) * 180 / MathF.PI;  // 0 is up, 90 is left
        double extraSeconds = .1 * X;  // the panel is on the left, so the flight from the right side takes longer
        yield return Wait.For(ladybug.Sequence()
            .At(0, ladybug.MoveTo(aboveHat, .5))
            .At(.3, ladybug.TurnTo(angleToTarget, .35).With(Ease.OutBack))
            .At(.5, ladybug.MoveTo(target, 1 + extraSeconds))
            .At(1.1 + extraSeconds, ladybug.TurnTo(0, .4))
            .At(1.3 + extraSeconds, ladybug.ScaleTo(.3f, .2)));
        ladybug.Destroy();
        Grid.CountTarget(ItemType.Ladybug, MatchType.None, cheersCharacter: false);
    }

    /// <summary>Creates a ladybug that comes out of the magic hat in this cell.</summary>
    SceneObject CreateLadybug()
    {
        var ladybug = Flyer.Create(Grid, Object.Position + new Vector3(0, HatRimHeight, 0), "ladybug");
        ladybug.Add(new Glitter(Grid));
        var puppet = ladybug.Add(new Puppet("ladybug") { CastsShadow = false });
        puppet.Rate = .6 + .4 * Run.VisualRandom.NextDouble();  // so that the ladybugs don't all beat their wings in step
        puppet.Play("Move", loop: true);
        return ladybug;
    }
}
