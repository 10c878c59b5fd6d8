namespace Wemble.Host;

/// <summary>One playing of an animation.</summary>
public sealed class AnimationPlayback
{
    internal readonly PuppetAnimation Animation;
    internal readonly int Track;
    internal readonly double Delay;
    internal double StartTime = double.PositiveInfinity;  // in the puppet's own time
    internal int Round, NextMark;
    Action<string>? happened;
    Action? ended;

    internal AnimationPlayback(string name, PuppetAnimation animation, bool loops, int track, double delay)
    {
        Name = name;
        Animation = animation;
        Loops = loops;
        Track = track;
        Delay = delay;
    }

    /// <summary>The animation, as it was asked for.</summary>
    public string Name { get; }

    /// <summary>Begins anew after its last frame.</summary>
    public bool Loops { get; }
    public bool IsOver { get; private set; }

    public AnimationPlayback OnEvent(Action<string> a) { happened += a; return this; }

    /// <summary>Once: when it is played out, replaced or cleared.</summary>
    public AnimationPlayback OnEnd(Action a) { ended += a; return this; }

    /// <summary>When something is to be told next, in the puppet's own time.</summary>
    internal double NextTime => StartTime + Round * Animation.Length + (NextMark < Animation.Marks.Length ? Animation.Marks[NextMark].Time : Animation.Length);

    /// <summary>The moment of the animation to be seen. An act that is over rests in its last pose.</summary>
    /// <param name="phase">Where loops begin that may begin anywhere, as a share of their length.</param>
    internal double PoseTimeAt(double time, double phase)
    {
        if (IsOver) return Animation.Length;
        double at = Math.Clamp(time - StartTime - Round * Animation.Length, 0, Animation.Length);
        return Loops && Animation.StartsAtRandomPoint ? (at + phase * Animation.Length) % Animation.Length : at;
    }

    internal void RaiseEvent(string name) => happened?.Invoke(name);

    internal bool TryFinish()
    {
        if (IsOver) return false;
        return IsOver = true;
    }

    internal void RaiseEnd() => ended?.Invoke();
}
