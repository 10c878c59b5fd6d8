using System.Numerics;

namespace Wemble.Map;

/// <summary>
/// Lets its object move up and down and rock, as if it floated on water. The length and the strength of each swing are random.
/// </summary>
public sealed class BuoyancySimulator : Component
{
    /// <summary>The movement up and down, the rocking to the sides, and the rocking forward and back.</summary>
    Swing heave, roll, pitch;

    /// <summary>How far the object is above its resting position at the moment.</summary>
    float currentLift;

    public bool HasYOscilation { get; init; } = true;
    public bool HasRotOscilation { get; init; } = true;

    /// <summary>The length of one swing up and down, in seconds, and its height.</summary>
    public (float Least, float Most) YPeriod { get; init; } = (2.2f, 3.2f);
    public (float Least, float Most) YAmplitude { get; init; } = (.025f, .04f);

    /// <summary>The length of one rocking swing, in seconds, and its angle in degrees.</summary>
    public (float Least, float Most) RotPeriod { get; init; } = (2.8f, 4);
    public (float Least, float Most) RotAmplitude { get; init; } = (1.2f, 2);

    protected override void Enabled()
    {
        heave = default;
        roll = default;
        pitch = default;
    }

    protected override void Frame()
    {
        if (HasYOscilation)
        {
            float lift = AdvanceLift();

            // Move by the difference, because others may move the object too.
            Object.Position += Vector3.UnitY * (lift - currentLift);
            currentLift = lift;
        }
        if (HasRotOscilation)
        {
            float rollAngle = AdvanceRoll();
            float pitchAngle = AdvancePitch();
            Object.Rotation = Facing.ToQuaternion(new(pitchAngle, 0, rollAngle));
        }
    }

    float AdvanceLift() => Advance(ref heave, YPeriod, YAmplitude, startsInRandomDirection: true);

    float AdvanceRoll() => Advance(ref roll, RotPeriod, RotAmplitude);

    float AdvancePitch()
    {
        var pitchPeriod = (RotPeriod.Least * 2, RotPeriod.Most * 2);  // it rocks forward and back more slowly than to the sides
        return Advance(ref pitch, pitchPeriod, RotAmplitude, startsInRandomDirection: true);
    }

    /// <summary>Lets the swing go on by one frame. When it has ended, a new random swing begins.</summary>
    /// <returns>The current height or angle of the swing.</returns>
    float Advance(ref Swing swing, (float, float) periodRange, (float, float) amplitudeRange, bool startsInRandomDirection = false)
    {
        if (swing.Time >= swing.Period)
        {
            float period = DrawFrom(periodRange);
            float amplitude = DrawFrom(amplitudeRange);
            bool isReversed = startsInRandomDirection && Run.VisualRandom.Next(2) == 1;
            swing = new(Time: 0, period, isReversed ? -amplitude : amplitude);
        }
        float value = MathF.Sin(swing.Time / swing.Period * MathF.Tau) * swing.Amplitude;
        swing.Time += (float)Clock.Delta;
        return value;
    }

    float DrawFrom((float Least, float Most) range) => float.Lerp(range.Least, range.Most, Run.VisualRandom.NextSingle());

    record struct Swing(float Time, float Period, float Amplitude);
}
