using System.Numerics;

namespace Wemble.Map;

/// <summary>Lets its object bob and rock as on water. Each swing is a little different from the last.</summary>
public sealed class BuoyancySimulator : Component
{
    Swing bob, roll, pitch;
    float lift;

    public bool HasYOscilation { get; init; } = true;
    public bool HasRotOscilation { get; init; } = true;

    /// <summary>Seconds, units and degrees.</summary>
    public (float Least, float Most) YPeriod { get; init; } = (2.2f, 3.2f);
    public (float Least, float Most) YAmplitude { get; init; } = (.025f, .04f);
    public (float Least, float Most) RotPeriod { get; init; } = (2.8f, 4);
    public (float Least, float Most) RotAmplitude { get; init; } = (1.2f, 2);

    protected override void Enabled() => bob = roll = pitch = default;

    protected override void Frame()
    {
        if (HasYOscilation)
        {
            float now = Next(ref bob, YPeriod, YAmplitude, eitherWay: true);
            Object.Position += Vector3.UnitY * (now - lift);
            lift = now;
        }
        if (!HasRotOscilation) return;
        float z = Next(ref roll, RotPeriod, RotAmplitude, eitherWay: false);
        float x = Next(ref pitch, (RotPeriod.Least * 2, RotPeriod.Most * 2), RotAmplitude, eitherWay: true);
        Object.Rotation = Facing.Turn(new(x, 0, z));
    }

    float Next(ref Swing swing, (float, float) period, (float, float) amplitude, bool eitherWay)
    {
        if (swing.Time >= swing.Period) swing = new(0, Between(period), Between(amplitude) * (eitherWay && Run.VisualRandom.Next(2) == 1 ? -1 : 1));
        float value = MathF.Sin(swing.Time / swing.Period * MathF.Tau) * swing.Amplitude;
        swing.Time += (float)Clock.Delta;
        return value;
    }

    float Between((float Least, float Most) range) => float.Lerp(range.Least, range.Most, Run.VisualRandom.NextSingle());

    record struct Swing(float Time, float Period, float Amplitude);
}
