/*
 * Animates the Alpha of each living target, while the base class adds easing, delay and direction.
 */
using Wemble.Host;

namespace Wemble.Ui;

/// <summary>Fades single things; their colours stay.</summary>
public abstract class MiniTweenFadeSeen<T>(MiniTweenFadeProperties properties, IEnumerable<T> targets)
    : MiniTweenBehaviour<T, MiniTweenFadeProperties>(properties, targets) where T : Seen
{
    protected override void PutAtCurrent(T target) => target.Alpha = Properties.CurrentAlpha;

    /// <summary>
    /// With From set, the base class reverses this tween, so it ends at the alpha the target has
    /// now.
    /// </summary>
    protected override Tween Animate(T target) =>
        target.Object.Value(() => target.Alpha, v => target.Alpha = (float)v, Properties.Alpha, Properties.Duration);
}
