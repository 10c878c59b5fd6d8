namespace Wemble.Host;

/// <summary>An act that plays or rests in its last pose, and those that follow it.</summary>
sealed class ActTrack
{
    public Act? Now;
    public readonly List<Act> Waiting = [];

    public double NextOfNow => Now is { IsOver: false } act ? act.NextAt : double.PositiveInfinity;

    /// <summary>When it wants attention next, in the puppet's own time.</summary>
    public double NextAt => Math.Min(NextOfNow, Waiting.Count > 0 ? Waiting[0].StartsAt : double.PositiveInfinity);

    /// <param name="before">When the act in front of it began; not a number while that is open.</param>
    public void Add(Act act, double before)
    {
        Waiting.Add(act);
        if (act.Delay > 0 && !double.IsNaN(before)) act.StartsAt = before + act.Delay;
    }

    /// <summary>A delay counts from the start of the act in front.</summary>
    public void TimeNext()
    {
        if (Waiting.Count > 0 && Waiting[0] is { Delay: > 0 } next) next.StartsAt = Now!.StartsAt + next.Delay;
    }

    public Act TakeNext()
    {
        var next = Waiting[0];
        Waiting.RemoveAt(0);
        return next;
    }
}
