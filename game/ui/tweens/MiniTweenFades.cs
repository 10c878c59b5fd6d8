/*
 * Fades two kinds of target: blocks through their Fade, Seen things through their Alpha. Reading
 * Tween makes the inherited Build call PutAtCurrent if ManuallyHandleCurrent is set, then Animate,
 * and then add easing, delay and direction.
 */
using Wemble.Host;

namespace Wemble.Ui;

/// <summary>Fades whole groups of parts.</summary>
public sealed class MiniTweenFade(MiniTweenFadeProperties properties, params IEnumerable<Block> targets)
    : MiniTweenBehaviour<Block, MiniTweenFadeProperties>(properties, targets)
{
    protected override void PutAtCurrent(Block target) => target.Fade = Properties.CurrentAlpha;

    /// <summary>
    /// With From set, Alpha is the start: if PutAtCurrent has set the Fade to 1 and Alpha is 0, the
    /// block fades from 0 to 1.
    /// </summary>
    protected override Tween Animate(Block target) =>
        target.Object.Value(() => target.Fade, v => target.Fade = (float)v, Properties.Alpha, Properties.Duration);
}

/// <summary>Fades single things; their colours stay.</summary>
public abstract class MiniTweenFadeSeen<T>(MiniTweenFadeProperties properties, IEnumerable<T> targets)
    : MiniTweenBehaviour<T, MiniTweenFadeProperties>(properties, targets) where T : Seen
{
    protected override void PutAtCurrent(T target) => target.Alpha = Properties.CurrentAlpha;

    protected override Tween Animate(T target) =>
        target.Object.Value(() => target.Alpha, v => target.Alpha = (float)v, Properties.Alpha, Properties.Duration);
}

/// <summary>
/// This class and the two below differ only in the type of target they accept.
/// </summary>
public sealed class MiniTweenFadeImage(MiniTweenFadeProperties properties, params IEnumerable<Seen> targets) : MiniTweenFadeSeen<Seen>(properties, targets);
public sealed class MiniTweenFadeSkeleton(MiniTweenFadeProperties properties, params IEnumerable<Puppet> targets) : MiniTweenFadeSeen<Puppet>(properties, targets);
public sealed class MiniTweenFadeText(MiniTweenFadeProperties properties, params IEnumerable<Label> targets) : MiniTweenFadeSeen<Label>(properties, targets);
