namespace Wemble.Ui;

/// <summary>The animations of a screen: when it opens, when it closes, and another one that the screen may have.</summary>
public enum MiniTweenType { Enter, Exit, Custom }

/// <summary>Plays the animations of a screen, one at a time.</summary>
/// <param name="makeTweens">Makes the tweens of an animation. Called each time the animation is played.</param>
public sealed class MiniTweenController(Func<MiniTweenType, IEnumerable<Tween>> makeTweens) : Component
{
    // How long after the start of an animation OnEnd is called, even if the animation takes longer.
    const double OnEndAfterSeconds = .2;

    Sequence? sequence;

    /// <summary>
    /// Called at the first frame of an animation, never inside the call of <see cref="FireTween"/>. Callbacks stay for later animations.
    /// </summary>
    public Action? OnStart { get; set; }

    /// <summary>Called 0.2 seconds after the start of an animation. Callbacks stay for later animations.</summary>
    public Action? OnEnd { get; set; }

    /// <summary>Plays an animation. If another one is still running, it jumps to its end.</summary>
    /// <param name="ignoreDelay">Whether to start all tweens at once, without their own delays.</param>
    public void FireTween(MiniTweenType type, bool ignoreDelay)
    {
        sequence?.Kill(complete: true);
        sequence = Object.Sequence().At(0, () => OnStart?.Invoke());
        foreach (var tween in makeTweens(type)) sequence.At(0, ignoreDelay ? tween.After(0) : tween);
        sequence.At(OnEndAfterSeconds, () => OnEnd?.Invoke());
    }
}
