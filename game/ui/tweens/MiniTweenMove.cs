using Wemble.Host;

namespace Wemble.Ui;

/// <summary>Moves things through the world. Relative ones all go to one point: counted from this behaviour's own object.</summary>
public sealed class MiniTweenMove(MiniTweenMoveProperties properties, params IEnumerable<SceneObject> targets)
    : MiniTweenBehaviour<SceneObject, MiniTweenMoveProperties>(properties, targets)
{
    protected override void PutAtCurrent(SceneObject target) => target.WorldPosition = Properties.CurrentPosition;

    protected override Tween Animate(SceneObject target) =>
        target.MoveToWorld(Properties.Position + (Properties.Relative ? Object.WorldPosition : default), Properties.Duration);
}
