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

/// <summary>Moves things within their parent.</summary>
public sealed class MiniTweenLocalMove(MiniTweenMoveProperties properties, params IEnumerable<SceneObject> targets)
    : MiniTweenBehaviour<SceneObject, MiniTweenMoveProperties>(properties, targets)
{
    protected override void PutAtCurrent(SceneObject target) => target.Position = Properties.CurrentPosition;

    protected override Tween Animate(SceneObject target) =>
        target.MoveTo(Properties.Position + (Properties.Relative ? Object.Position : default), Properties.Duration);
}

/// <summary>Moves things through the world. Relative ones all go to one point: counted from this behaviour's own object.</summary>
public sealed class MiniTweenMove(MiniTweenMoveProperties properties, params IEnumerable<SceneObject> targets)
    : MiniTweenBehaviour<SceneObject, MiniTweenMoveProperties>(properties, targets)
{
    protected override void PutAtCurrent(SceneObject target) => target.WorldPosition = Properties.CurrentPosition;

    protected override Tween Animate(SceneObject target) =>
        target.MoveToWorld(Properties.Position + (Properties.Relative ? Object.WorldPosition : default), Properties.Duration);
}
