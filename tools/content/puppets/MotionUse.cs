namespace Wemble.ContentBuilder;

/// <summary>How an animation plays a ready motion: when, how often, how fast and how strongly.</summary>
/// <param name="IsCycle">
/// Whether the motion is a cycle, like breathing, that goes on until <see cref="CycleEnd"/>. Others play <see cref="Rounds"/> times.
/// </param>
sealed record MotionUse(double MotionLength, bool IsCycle, double AnimationLength, bool AnimationLoops)
{
    const double FadeSeconds = .15;

    /// <summary>
    /// The time of the animation at which a round of the motion starts. It is the first round, unless a cycle is played in an animation
    /// that loops: then there are rounds before it too.
    /// </summary>
    public double RoundStart { get; init; }

    /// <summary>How strong the motion is. 1 is as written, 0 nothing.</summary>
    public double Strength { get; init; } = 1;
    public double Rounds { get; init; } = 1;

    /// <summary>How long one round should take: see <see cref="FittedRoundSeconds"/>.</summary>
    public double RoundSeconds { get; init; } = MotionLength;

    /// <summary>The time of the animation at which a cycle ends.</summary>
    public double CycleEnd { get; init; } = AnimationLength;

    /// <summary>
    /// The time of the animation at which a cycle begins. If the animation loops, the cycle begins at once, perhaps in the middle of a
    /// round.
    /// </summary>
    double CycleStart => AnimationLoops ? 0 : RoundStart;

    /// <summary>How long one round really takes. It is changed a little if a whole number of rounds has to fit into a loop.</summary>
    double FittedRoundSeconds
    {
        get
        {
            if (!IsCycle || !AnimationLoops) return RoundSeconds;
            return AnimationLength / Math.Max(1, Math.Round(AnimationLength / RoundSeconds));
        }
    }

    /// <summary>Returns which moment of the motion is shown at this time of the animation.</summary>
    public double MotionTimeAt(double time)
    {
        double playedRounds = (time - RoundStart) / FittedRoundSeconds;
        if (!IsCycle) playedRounds = Math.Clamp(playedRounds, 0, Rounds);  // a cycle, such as breathing, has no last round
        double partOfRound = playedRounds - Math.Floor(playedRounds);
        bool isRoundOver = playedRounds > 0 && partOfRound < 1e-9;
        if (!IsCycle && isRoundOver) partOfRound = 1;  // show the end of this round, not the start of the next
        return partOfRound * MotionLength;
    }

    /// <summary>
    /// Returns how strong the motion is at this time. A cycle, such as breathing, is faded in and out, unless it never stops.
    /// </summary>
    public double StrengthAt(double time)
    {
        if (!IsCycle) return Strength;
        bool neverStops = AnimationLoops && CycleEnd >= AnimationLength;
        if (neverStops) return Strength;
        // If there is little time, a third of it is used to fade in, and a third to fade out.
        double fadeSeconds = Math.Min(FadeSeconds, (CycleEnd - CycleStart) / 3);
        double secondsToStartOrEnd = Math.Min(time - CycleStart, CycleEnd - time);
        double fade = secondsToStartOrEnd / Math.Max(fadeSeconds, 1e-9);  // without 1e-9, this could divide by 0
        return Strength * Math.Clamp(fade, 0, 1);
    }
}
