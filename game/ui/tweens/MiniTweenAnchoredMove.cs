using System.Numerics;
using Wemble.Host;

namespace Wemble.Ui;

/// <summary>Moves interface parts away from the places that the layout gives them: x towards the end of the line, y down.</summary>
public sealed class MiniTweenAnchoredMove(MiniTweenMoveProperties properties, params IEnumerable<Seat> targets)
    : MiniTweenBehaviour<Seat, MiniTweenMoveProperties>(properties, targets)
{
    protected override void PutAtCurrent(Seat target) => target.Offset = Flat(Properties.CurrentPosition);

    protected override Tween Animate(Seat target)
    {
        var tween = target.Slide(Flat(Properties.Position), Properties.Duration);
        return Properties.Relative && !Properties.From ? tween.By() : tween;
    }

    static Vector2 Flat(Vector3 place) => new(place.X, place.Y);
}
