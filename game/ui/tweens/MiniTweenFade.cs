/*
 * Animates the Fade of blocks towards Alpha; the base class builds one tween per living target and
 * adds easing, delay and direction.
 */
using Wemble.Host;

namespace Wemble.Ui;

/// <summary>Fades whole groups of parts.</summary>
public sealed class MiniTweenFade(MiniTweenFadeProperties properties, params IEnumerable<Block> targets)
    : MiniTweenBehaviour<Block, MiniTweenFadeProperties>(properties, targets)
{
    /// <summary>
    /// Runs before Animate, and only if ManuallyHandleCurrent is set.
    /// </summary>
    protected override void PutAtCurrent(Block target) => target.Fade = Properties.CurrentAlpha;

    protected override Tween Animate(Block target) =>
        target.Object.Value(() => target.Fade, v => target.Fade = (float)v, Properties.Alpha, Properties.Duration);
}
