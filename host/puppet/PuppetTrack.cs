namespace Wemble.Host;

/// <summary>
/// Plays one animation after the other. A puppet can have several tracks; the animations of higher ones are laid over the lower ones.
/// All times are in the puppet's own time.
/// </summary>
sealed class PuppetTrack
{
    /// <summary>The animation that is playing, or has ended and is still shown in its last pose.</summary>
    public AnimationPlayback? Current;

    /// <summary>The animations that will be played after the current one.</summary>
    public readonly List<AnimationPlayback> Waiting = [];

    /// <summary>When the current animation reaches its next mark or its end.</summary>
    public double NextStepTimeOfCurrent => Current == null || Current.IsOver ? double.PositiveInfinity : Current.NextStepTime;

    /// <summary>When the current animation reaches its next mark or its end, or the next animation starts: whatever comes first.</summary>
    public double NextStepTime => Math.Min(NextStepTimeOfCurrent, Waiting.Count > 0 ? Waiting[0].StartTime : double.PositiveInfinity);

    /// <summary>When the last animation of the track began. Null if it is still waiting.</summary>
    public double? StartOfLast => Waiting.Count == 0 ? Current!.StartTime : null;

    /// <summary>Adds an animation whose <see cref="AnimationPlayback.Delay"/> counts from the start of the previous one.</summary>
    /// <param name="delayCountsFrom">
    /// Null if the previous animation hasn't started yet. Then <see cref="SetStartOfNext"/> sets the start later.
    /// </param>
    public void AddWithDelay(AnimationPlayback playback, double? delayCountsFrom)
    {
        Waiting.Add(playback);
        if (playback.Delay > 0 && delayCountsFrom != null) playback.StartTime = delayCountsFrom.Value + playback.Delay;
    }

    /// <summary>Called when the current animation has started. If the next one has a delay, it is counted from now.</summary>
    public void SetStartOfNext()
    {
        if (Waiting.Count == 0) return;
        var next = Waiting[0];
        if (next.Delay > 0) next.StartTime = Current!.StartTime + next.Delay;
    }

    public AnimationPlayback TakeNext()
    {
        var next = Waiting[0];
        Waiting.RemoveAt(0);
        return next;
    }
}
