namespace Wemble.Board;

/// <summary>An egg that hops out of its nest and flies to the target panel, where it is counted.</summary>
sealed class FlyingEgg(Grid grid, double delay, Action onArrived) : Component
{
    const float SizeInNest = .65f;

    protected override void Created()
    {
        Object.Add(new Puppet("egg") { CastsShadow = false });
        Object.Add(new Glitter(grid));
        Object.Scale = new(SizeInNest, SizeInNest, 1);
    }

    protected override void Started() => Begin(Fly());

    IEnumerator<Wait> Fly()
    {
        using var winLock = grid.LevelManager.WinLocker.Hold(this);
        grid.CheerCharacter();
        if (delay > 0) yield return Wait.Seconds(delay);
        var start = Object.WorldPosition;
        Object.Animate(0, 360, 1.5, angle => Object.Angle = (float)angle);
        yield return Wait.For(Object.Sequence()
            .Then(Object.MoveToWorld(start with { Y = .01f }, .3))  // to the middle row of the board
            .Then(Object.MoveToWorld(start with { Y = -1 }, .5))
            .Then(Object.MoveToWorld(grid.Targets.GetTargetPos(ItemType.Egg, MatchType.None), .7).With(Ease.OutCubic))
            .At(.8, Object.ScaleTo(1, .4)));
        grid.CountTarget(ItemType.Egg, MatchType.None, cheersCharacter: false);
        onArrived();
        Object.Destroy();
    }
}
