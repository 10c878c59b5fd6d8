/*
 * Scales objects from a multiple of their current scale back to that scale, by running the tween
 * backwards.
 */
using System.Numerics;
using Wemble.Host;

namespace Wemble.Ui;

public sealed class GroupTweenerScaleInRelative : GroupTweener<SceneObject>
{
    /// <summary>
    /// A factor for each axis: 0.5 on an object whose scale is 2 starts it at 1 and ends it at 2.
    /// </summary>
    public Vector3 FromScale { get; init; }

    protected override SceneObject ElementOf(SceneObject child) => child;

    protected override void PlayTween(SceneObject target, float delay) =>
        target.ScaleTo(target.Scale * FromScale, Duration).After(delay).With(Ease).Backwards();
}
