using Wemble.Host;

namespace Wemble.Ui;

/// <summary>How a preset's motions run. Several behaviours may share one.</summary>
public abstract record MiniTweenBaseProperties
{
    public Ease Easing { get; init; }

    /// <summary>How far a Back ease swings past its goal.</summary>
    public double Overshoot { get; init; } = 1.70158;
    public float Duration { get; init; }
    public float Delay { get; init; }

    /// <summary>Runs from the given value to where the target is, instead of to the given value.</summary>
    public bool From { get; init; }

    /// <summary>Puts the target at the current value given here before the motion is built.</summary>
    public bool ManuallyHandleCurrent { get; init; }
}
