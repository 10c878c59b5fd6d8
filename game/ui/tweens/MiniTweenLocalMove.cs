/*
 * Moves each living target to a position within its parent, with easing, delay and direction added
 * by the base class.
 */
using Wemble.Host;

namespace Wemble.Ui;

/// <summary>Moves things within their parent.</summary>
public sealed class MiniTweenLocalMove(MiniTweenMoveProperties properties, params IEnumerable<SceneObject> targets)
    : MiniTweenBehaviour<SceneObject, MiniTweenMoveProperties>(properties, targets)
{
    protected override void PutAtCurrent(SceneObject target) => target.Position = Properties.CurrentPosition;

    /// <summary>
    /// Relative adds the position of this behaviour's own object, not the target's: with the object
    /// at x = 2, a Position of x = 5 sends every target to x = 7.
    /// </summary>
    protected override Tween Animate(SceneObject target) =>
        target.MoveTo(Properties.Position + (Properties.Relative ? Object.Position : default), Properties.Duration);
}
