namespace Wemble.ContentBuilder;

/// <summary>How an animation uses a ready motion.</summary>
sealed record MotionUse(double MotionLength, bool Repeats, double AnimationLength, bool AnimationLoops)
{
    const double FadeSeconds = .15;

    public double At { get; init; }
    public double Size { get; init; } = 1;
    public double Times { get; init; } = 1;

    /// <summary>How long one round takes.</summary>
    public double Time { get; init; } = MotionLength;
    public double Until { get; init; } = AnimationLength;

    bool GoesRound => Repeats && AnimationLoops;

    /// <summary>Whole rounds fit into a loop.</summary>
    double Period => GoesRound ? AnimationLength / Math.Max(1, Math.Round(AnimationLength / Time)) : Time;

    /// <summary>The moment of the motion.</summary>
    public double Moment(double time)
    {
        double rounds = (time - At) / Period;
        if (!Repeats) rounds = Math.Clamp(rounds, 0, Times);
        double part = rounds - Math.Floor(rounds);
        if (!Repeats && rounds > 0 && part < 1e-9) part = 1;  // the end of the last round, not its start
        return part * MotionLength;
    }

    /// <summary>What repeats without being a loop comes and goes softly.</summary>
    public double Weight(double time)
    {
        if (!Repeats || GoesRound && Until >= AnimationLength) return Size;
        double from = GoesRound ? 0 : At, fade = Math.Min(FadeSeconds, (Until - from) / 3);
        return Size * Math.Clamp(Math.Min(time - from, Until - time) / Math.Max(fade, 1e-9), 0, 1);
    }
}
