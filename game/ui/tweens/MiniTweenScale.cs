/*
 * Scales each living target to Scale itself, not to a multiple of its current scale.
 */
using Wemble.Host;

namespace Wemble.Ui;

public sealed class MiniTweenScale(MiniTweenScaleProperties properties, params IEnumerable<SceneObject> targets)
    : MiniTweenBehaviour<SceneObject, MiniTweenScaleProperties>(properties, targets)
{
    /// <summary>
    /// Runs before Animate, so with From set this is the scale at which the motion ends.
    /// </summary>
    protected override void PutAtCurrent(SceneObject target) => target.Scale = Properties.CurrentScale;
    protected override Tween Animate(SceneObject target) => target.ScaleTo(Properties.Scale, Properties.Duration);
}
