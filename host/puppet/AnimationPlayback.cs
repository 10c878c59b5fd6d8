namespace Wemble.Host;

/// <summary>
/// One playback of an animation by a <see cref="Puppet"/>. The same animation can be played many times. All times here are in the puppet's
/// own time, which stands still while the puppet is inactive.
/// </summary>
public sealed class AnimationPlayback
{
    internal readonly PuppetAnimation Animation;
    internal readonly int Track;

    /// <summary>Seconds from the start of the playback before it on the track. 0 if it starts when that one ends.</summary>
    internal readonly double Delay;

    /// <summary>When it starts or started. Infinity if that isn't known yet.</summary>
    internal double StartTime = double.PositiveInfinity;

    /// <summary>How often a looping animation has been played to its end.</summary>
    internal int Round;

    /// <summary>The index of the animation's mark that comes next in this round.</summary>
    internal int NextMark;

    Action<string>? onEvent;
    Action? onEnd;

    internal AnimationPlayback(string name, PuppetAnimation animation, bool loops, int track, double delay)
    {
        Name = name;
        Animation = animation;
        Loops = loops;
        Track = track;
        Delay = delay;
    }

    /// <summary>The name of the animation, spelt as in the call that played it.</summary>
    public string Name { get; }

    /// <summary>Whether it begins again after its last frame.</summary>
    public bool Loops { get; }
    public bool IsOver { get; private set; }

    /// <summary>The action is called with the name of each event in the animation.</summary>
    public AnimationPlayback OnEvent(Action<string> a)
    {
        onEvent += a;
        return this;
    }

    /// <summary>
    /// The action is called once: when the animation has ended, or was replaced or cleared before that. It isn't called if the animation
    /// never began, or if the puppet is destroyed.
    /// </summary>
    public AnimationPlayback OnEnd(Action a)
    {
        onEnd += a;
        return this;
    }

    double RoundStartTime => StartTime + Round * Animation.Length;

    /// <summary>When the current round of the animation ends.</summary>
    internal double RoundEndTime => RoundStartTime + Animation.Length;

    /// <summary>When its next mark or the end of its round is due.</summary>
    internal double NextStepTime =>
        NextMark < Animation.Marks.Length ? RoundStartTime + Animation.Marks[NextMark].Time : RoundEndTime;

    /// <summary>The time within the animation whose pose is shown. After the end, the last pose stays.</summary>
    /// <param name="randomStart">The point at which a loop with a random start begins, as a share of its length.</param>
    internal double PoseTimeAt(double time, double randomStart)
    {
        if (IsOver) return Animation.Length;
        double poseTime = Math.Clamp(time - StartTime - Round * Animation.Length, 0, Animation.Length);
        if (!Loops || !Animation.StartsAtRandomPoint) return poseTime;
        return (poseTime + randomStart * Animation.Length) % Animation.Length;
    }

    internal void RaiseEvent(string name) => onEvent?.Invoke(name);

    /// <returns>False if it was over already.</returns>
    internal bool TryFinish()
    {
        if (IsOver) return false;
        IsOver = true;
        return true;
    }

    internal void RaiseEnd() => onEnd?.Invoke();
}
