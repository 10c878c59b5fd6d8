using System.Numerics;

namespace Wemble.Board;

/// <summary>A picture of a special that flies to the target panel and is counted there, while the special itself does its work.</summary>
/// <param name="type">The type that the target counts.</param>
sealed class SpecialCopy(Grid grid, string puppet, string skin, ItemType type) : Component
{
    const double FlightSeconds = .9, HopSeconds = 1;

    protected override void Created() =>
        Object.Add(new Puppet(puppet) { Skin = skin, Layer = BoardVisuals.OverPanelsLayer, Order = 1200, CastsShadow = false });

    protected override void Started() => Begin(Fly());

    IEnumerator<Wait> Fly()
    {
        using var winLock = grid.LevelManager.WinLocker.Hold(this);
        if (puppet == "pinwheel")
        {
            // A pinwheel first hops to a place further down.
            var below = Object.Position - new Vector3(0, 2, 0);
            yield return Wait.For(Object.Jump(below, height: 2, times: 1, HopSeconds));
        }
        var icon = grid.BoardRoot.ToLocal(grid.Targets.GetTargetPos(type, MatchType.None));
        Object.Animate(0, 360, FlightSeconds, angle => Object.Angle = (float)angle).With(Ease.InOutQuad);
        Object.Sequence().Then(Object.ScaleTo(1.3f, .25)).At(.5, Object.ScaleTo(.6f, .4));
        yield return Wait.For(Object.Jump(icon, height: 2, times: 1, FlightSeconds).With(Ease.InOutQuad));
        grid.CountTarget(type, MatchType.None);
        Object.Destroy();
    }
}
