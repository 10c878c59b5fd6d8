namespace Wemble.Map;

/// <summary>
/// Lets a cloud of mist drift slowly from side to side. PERF: mist covers much of the screen. So all clouds move in the same few frames of
/// each second, and the frames between need no new drawing.
/// </summary>
/// <param name="phase">Shifts the movement in time, so that the clouds don't move in parallel. 1 is a whole swing.</param>
sealed class Drift(float phase) : Component
{
    const double StepsPerSecond = 8, SwingSeconds = 26;
    const float MaxOffset = .25f;

    protected override void LateFrame()
    {
        double steppedTime = Math.Floor(Clock.Time * StepsPerSecond) / StepsPerSecond;
        double swing = Math.Sin((steppedTime / SwingSeconds + phase) * Math.Tau);
        Object.Position = new((float)swing * MaxOffset, 0, 0);
    }
}
