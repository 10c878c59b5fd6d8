using Wemble.Host;

namespace Wemble.Ui;

/// <summary>One piece of a preset: it moves, scales or fades its targets, each in the same way.</summary>
public abstract class MiniTweenBehaviour : Component, IMiniTween
{
    public MiniTweenType Type { get; init; }
    public virtual List<Tween> Tween => [];
}

/// <summary>What all behaviours share. Each says what it animates.</summary>
public abstract class MiniTweenBehaviour<TTarget, TProperties>(TProperties properties, params IEnumerable<TTarget> targets) : MiniTweenBehaviour
    where TTarget : class
    where TProperties : MiniTweenBaseProperties
{
    public TProperties Properties { get; } = properties;
    public List<TTarget> Targets { get; } = [.. targets];

    public override List<Tween> Tween => [.. Targets.Where(t => t.Living() != null).Select(Build)];

    Tween Build(TTarget target)
    {
        if (Properties.ManuallyHandleCurrent) PutAtCurrent(target);
        var tween = Animate(target).With(Properties.Easing, Properties.Overshoot).After(Properties.Delay);
        return Properties.From ? tween.Backwards() : tween;
    }

    protected abstract void PutAtCurrent(TTarget target);
    protected abstract Tween Animate(TTarget target);
}
