namespace Wemble.Ui;

/// <summary>How a screen enters, how it leaves, and a motion of its own.</summary>
public enum MiniTweenType { Enter, Exit, Custom }

/// <summary>Plays a screen's presets, one at a time.</summary>
/// <param name="preset">Makes the tweens anew for each time that they are played.</param>
public sealed class MiniTweenController(Func<MiniTweenType, IEnumerable<Tween>> preset) : Component
{
    // Counted from a preset's start, whatever its length: a closing dialog goes in mid-motion.
    const double EndIsToldAfter = .2;

    Sequence? sequence;

    /// <summary>Comes with the first update that moves a preset, never inside the call. Handlers stay for later presets.</summary>
    public Action? OnStart { get; set; }

    /// <summary>Comes 0.2 s after a preset's start. Handlers stay for later presets.</summary>
    public Action? OnEnd { get; set; }

    public void FireTween(MiniTweenType type, bool ignoreDelay)
    {
        sequence?.Kill(complete: true);
        sequence = Object.Sequence().At(0, () => OnStart?.Invoke());
        foreach (var tween in preset(type)) sequence.At(0, ignoreDelay ? tween.After(0) : tween);
        sequence.At(EndIsToldAfter, () => OnEnd?.Invoke());
    }
}
