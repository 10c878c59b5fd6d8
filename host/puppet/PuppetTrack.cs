namespace Wemble.Host;

/// <summary>An act that plays or rests in its last pose, and those that follow it.</summary>
sealed class PuppetTrack
{
    public AnimationPlayback? Current;
    public readonly List<AnimationPlayback> Waiting = [];

    public double NextTimeOfCurrent => Current is { IsOver: false } act ? act.NextTime : double.PositiveInfinity;

    /// <summary>When it wants attention next, in the puppet's own time.</summary>
    public double NextTime => Math.Min(NextTimeOfCurrent, Waiting.Count > 0 ? Waiting[0].StartTime : double.PositiveInfinity);

    /// <param name="before">When the act in front of it began; not a number while that is open.</param>
    public void Add(AnimationPlayback act, double before)
    {
        Waiting.Add(act);
        if (act.Delay > 0 && !double.IsNaN(before)) act.StartTime = before + act.Delay;
    }

    /// <summary>A delay counts from the start of the act in front.</summary>
    public void ScheduleNext()
    {
        if (Waiting.Count > 0 && Waiting[0] is { Delay: > 0 } next) next.StartTime = Current!.StartTime + next.Delay;
    }

    public AnimationPlayback TakeNext()
    {
        var next = Waiting[0];
        Waiting.RemoveAt(0);
        return next;
    }
}
